#pragma once

#include <functional>
#include <map>
#include <string>

#include "engine/script/ScriptValue.h"

namespace engine {

class Component;
class Interpreter;
struct HandlerInfo;

using ScriptFunction = std::function<ScriptValue(ScriptArgs)>;
/// Called each time a script uses an object. Returns the object's address, or null when the object no longer exists.
using Locator = std::function<void*()>;

ScriptValue MakeFunction(ScriptFunction function);

/// The members of a C++ class that scripts can use; see SCRIPT_CLASS (Bind.h). The tables are filled before main.
class ScriptClass {
public:
    /// Either a function or a property. If it belongs to an instance, the first argument of each function is the
    /// instance.
    struct Member {
        ScriptValue function{};
        ScriptFunction get{};
        ScriptFunction set{};
    };
    using Members = std::map<std::string, Member, std::less<>>;

    /// Registers the class. `isInstance` is only for components.
    ScriptClass(const char* name, const std::type_info& id, bool (*isInstance)(const Component&),
                void (*declare)(ScriptClass&));

    /// Returns the member with this name of any class to which the component belongs, or null.
    static const Member* FindMember(const Component& component, std::string_view name);
    /// Whether scripts can call the component's handler now. See ScriptDeclarer::HandlersNeed.
    static bool CanCall(const HandlerInfo& handler, const Component& component);
    /// Defines a global variable for each class that has static members.
    static void DefineAll(Interpreter& interpreter);

    /// Returns a reference to an instance of the class `id`, or nil when `locate` returns null. The class must not be a
    /// component. HostObject::ToAny returns `boxed` for the reference.
    static ScriptValue Instance(const std::type_info& id, Locator locate, Any boxed = {});

    /// Converts an Any for scripts. A value of a type that is not registered becomes a token that scripts can only pass
    /// back.
    static ScriptValue Unbox(const Any& boxed);
    static void AddAnyType(const std::type_info& id, ScriptValue (*unbox)(const Any&));

    Members members;
    Members statics;
    std::function<bool(const Component&)> handlersNeed;

private:
    const char* name;
    bool (*isInstance)(const Component&);
};

}  // namespace engine
