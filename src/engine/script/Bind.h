#pragma once

#include "engine/scene/Declare.h"
#include "engine/script/Convert.h"

// Scripts can use the declared fields and handlers of components, and the fields of records, without further code.
// Everything else must be made available once for each class, in any .cpp:
//
//     SCRIPT_CLASS(GameUI) {
//         script.StaticProperty("Instance", &GameUI::Instance);               // GameUI.Instance
//         SCRIPT_METHODS(CloseView, PushRedCheck);                            // ui:CloseView("BagView")
//         SCRIPT_PROPERTIES(mainUINode);                                      // a data member or a getter, read-only
//         script.Method("FindView", [](GameUI& ui, std::string name) { return ui.FindView(name); });
//     }

#define SCRIPT_CLASS(Type)                                                                            \
    static void DeclareToScripts(::engine::ScriptDeclarer<Type>);                                     \
    static const ::engine::ScriptClass ENGINE_JOIN(kScriptClass, __COUNTER__){                        \
        #Type, typeid(Type), ::engine::scripting::InstanceTest<Type>(),                               \
        [](::engine::ScriptClass& type) { DeclareToScripts(::engine::ScriptDeclarer<Type>{type}); }}; \
    static void DeclareToScripts(::engine::ScriptDeclarer<Type> script)

#define SCRIPT_METHODS(...) ENGINE_FOR_EACH(ENGINE_SCRIPT_METHOD, __VA_ARGS__)
#define SCRIPT_PROPERTIES(...) ENGINE_FOR_EACH(ENGINE_SCRIPT_PROPERTY, __VA_ARGS__)
/// Data members that scripts may read and write.
#define SCRIPT_FIELDS(...) ENGINE_FOR_EACH(ENGINE_SCRIPT_FIELD, __VA_ARGS__)
/// Types whose values scripts can read when the client passes them in an Any.
#define SCRIPT_ANY_TYPES(...) \
    static const ::engine::scripting::AnyTypes<__VA_ARGS__> ENGINE_JOIN(kScriptAnyTypes, __COUNTER__)

#define ENGINE_SCRIPT_METHOD(name) script.Method(#name, &decltype(script)::Self::name)
#define ENGINE_SCRIPT_PROPERTY(name) script.Property(#name, &decltype(script)::Self::name)
#define ENGINE_SCRIPT_FIELD(name) script.Field(#name, &decltype(script)::Self::name)

namespace engine {

namespace scripting {

template <class T>
auto InstanceTest() -> bool (*)(const Component&) {
    if constexpr (std::is_base_of_v<Component, T>) return &declaring::IsInstance<T>;
    return nullptr;
}

template <class... Types>
struct AnyTypes {
    AnyTypes() {
        (ScriptClass::AddAnyType(typeid(Types), [](const Any& boxed) { return ToScript(boxed.As<Types>()); }), ...);
    }
};

/// Returns a function that converts a script's arguments for `function`, and its result for the script. Missing
/// arguments become nil.
template <class... Params, class F>
ScriptFunction ConvertingCall(F function) {
    return [function](ScriptArgs given) {
        std::array<ScriptValue, sizeof...(Params)> args;
        std::copy_n(given.begin(), std::min(given.size(), args.size()), args.begin());
        return [&]<size_t... I>(std::index_sequence<I...>) {
            if constexpr (std::is_void_v<std::invoke_result_t<F, Params...>>) {
                std::invoke(function, FromScript<Params>(args[I])...);
                return ScriptValue();
            } else {
                return ToScript(std::invoke(function, FromScript<Params>(args[I])...));
            }
        }(std::index_sequence_for<Params...>{});
    };
}

/// Makes a member or a function callable from scripts. For a pointer to a member, `Self` is the class of the object.
template <class Self, class F>
ScriptFunction ToScriptFunction(F function) {
    if constexpr (std::is_member_object_pointer_v<F>) {
        return ConvertingCall<Self&>(function);
    } else if constexpr (std::is_member_function_pointer_v<F>) {
        using Signature = decltype(declaring::SignatureOf(function));
        return [&]<class... P>(declaring::Signature<P...>*) {
            return ConvertingCall<Self&, P...>(function);
        }(static_cast<Signature*>(nullptr));
    } else {
        using Signature = decltype(std::function(function));
        return [&]<class R, class... P>(std::function<R(P...)>*) {
            return ConvertingCall<P...>(function);
        }(static_cast<Signature*>(nullptr));
    }
}

}  // namespace scripting

/// Converts a function or a lambda to a script value.
template <class F>
ScriptValue Bind(F function) {
    return MakeFunction(scripting::ToScriptFunction<void>(std::move(function)));
}

/// Declares the members of T that scripts can use. Each of these functions takes a member of T, or a function whose
/// first parameter is a T&.
template <class T>
struct ScriptDeclarer {
    using Self = T;

    void Method(const char* name, auto function) {
        type.members[name].function = MakeFunction(scripting::ToScriptFunction<T>(function));
    }
    void Property(const char* name, auto getter) { type.members[name].get = scripting::ToScriptFunction<T>(getter); }
    void Property(const char* name, auto getter, auto setter) {
        Property(name, getter);
        type.members[name].set = scripting::ToScriptFunction<T>(setter);
    }
    template <class Value, class Owner>
    void Field(const char* name, Value Owner::*member) {
        Property(name, member, [member](T& self, Value value) { self.*member = std::move(value); });
    }

    /// Lets scripts call the handlers that subclasses of T declare only while `test` returns true for the component.
    void HandlersNeed(bool (*test)(const T&)) {
        type.handlersNeed = [test](const Component& component) { return test(static_cast<const T&>(component)); };
    }

    // These take functions without a T& parameter.
    void Static(const char* name, auto function) { type.statics[name].function = Bind(function); }
    void StaticProperty(const char* name, auto getter) {
        type.statics[name].get = scripting::ToScriptFunction<T>(getter);
    }
    /// Adds the static property `Instance`. It calls `locate` for each use, so it stays valid when the instance is
    /// replaced.
    void SingleInstance(T* (*locate)()) {
        StaticProperty("Instance", [locate] { return ScriptClass::Instance(typeid(T), locate); });
    }

    ScriptClass& type;
};

}  // namespace engine
