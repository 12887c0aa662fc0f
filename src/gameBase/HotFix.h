#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <span>
#include <string_view>

#include "Zevrin.CoreModule/Any.h"
#include "Zevrin.CoreModule/Guarded.h"
#include "Zevrin.CoreModule/Lifetime.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// Calls the hot-fix module. The game does not depend on the module's script interpreter.
///
///     HotFix::Call("OnPetAdded", petId);
class HotFix {
public:
    /// Calls a static method of the module's main type, as InvokeMainMethod does. Logs an error of the module, so that
    /// it does not stop the caller.
    template <class... Args>
    static void Call(std::string_view methodName, const Args&... args) {
        Guarded(methodName, [&] {
            if (const auto module = Current()) module->InvokeMainMethod(methodName, args...);
        });
    }
    /// Like Call, for a method of another type.
    template <class... Args>
    static void CallType(std::string_view type, std::string_view methodName, const Args&... args) {
        Guarded(methodName, [&] {
            if (const auto module = Current()) module->InvokeMethod(type, methodName, nullptr, args...);
        });
    }

    /// Finds a method by its name and number of arguments. Does nothing and returns an empty result when there is no
    /// module or no such method. Passes on the exceptions of the module.
    class IHotFixImpl {
    public:
        virtual void LoadHotFixAssembly() = 0;

        /// `type` is the full name of one of the module's types. If `instance` is empty, calls a static method.
        template <class... Args>
        Any InvokeMethod(std::string_view type, std::string_view methodName, const Any& instance, const Args&... args) {
            return InvokeMethodWith(type, methodName, instance, std::array<Any, sizeof...(Args)>{Any(args)...});
        }
        /// Calls a static method of the module's main type.
        template <class... Args>
        Any InvokeMainMethod(std::string_view methodName, const Args&... args) {
            return InvokeMainMethodWith(methodName, std::array<Any, sizeof...(Args)>{Any(args)...});
        }
        virtual Any InvokeMethodWith(std::string_view type, std::string_view methodName, const Any& instance,
                                     std::span<const Any> args) = 0;
        virtual Any InvokeMainMethodWith(std::string_view methodName, std::span<const Any> args) = 0;

        /// Returns a handle for a method that is called often, so that it is looked up only once. Empty when the method
        /// does not exist.
        virtual Any GetMainMethodWithoutParam(std::string_view methodName) = 0;
        /// `method` is a handle from GetMainMethodWithoutParam. Ignores any other value.
        virtual void InvokeMainMethodWithoutParam(const Any& method) = 0;

        /// Makes the client pass packets with this type code to the module.
        virtual void AddDispatchPacket(uint32_t msgCode) = 0;

    protected:
        ~IHotFixImpl() = default;
    };

    /// Creates the implementation. Its owner is usually a node that is kept across scenes, not HotFix.
    using Creator = std::function<Ref<IHotFixImpl>()>;

    HotFix() = delete;

    /// Calls the creator on first use. Empty when no creator has been set.
    static Ref<IHotFixImpl> Current();
    static void SetHotFixCreator(Creator creator);
};

}  // namespace tyrsk
