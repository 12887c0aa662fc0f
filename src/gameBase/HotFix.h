#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <span>
#include <string_view>

#include "Zevrin.CoreModule/Any.h"
#include "Zevrin.CoreModule/Lifetime.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// The way into the hot-fix module, which hides its interpreter from the game:
///
///     if (auto hotFix = HotFix::Current()) hotFix->InvokeMainMethod("OnPetAdded", petId);
class HotFix {
public:
    /// A method is found by its name and its exact number of arguments. Without a module, or without such a method,
    /// nothing runs and the result is empty.
    class IHotFixImpl {
    public:
        virtual void LoadHotFixAssembly() = 0;

        /// `type` is a module type's full name; an empty `instance` calls a static method.
        template <class... Args>
        Any InvokeMethod(std::string_view type, std::string_view methodName, const Any& instance, const Args&... args) {
            return InvokeMethodWith(type, methodName, instance, std::array<Any, sizeof...(Args)>{Any(args)...});
        }
        /// Calls a static method of the module's entry type.
        template <class... Args>
        Any InvokeMainMethod(std::string_view methodName, const Args&... args) {
            return InvokeMainMethodWith(methodName, std::array<Any, sizeof...(Args)>{Any(args)...});
        }
        virtual Any InvokeMethodWith(std::string_view type, std::string_view methodName, const Any& instance,
                                     std::span<const Any> args) = 0;
        virtual Any InvokeMainMethodWith(std::string_view methodName, std::span<const Any> args) = 0;

        /// An opaque handle that saves the look-up of a method that is called often; empty when there is none.
        virtual Any GetMainMethodWithoutParam(std::string_view methodName) = 0;
        /// Does nothing for anything but such a handle.
        virtual void InvokeMainMethodWithoutParam(const Any& method) = 0;

        /// Has the packets of this type code handed to the module.
        virtual void AddDispatchPacket(uint32_t msgCode) = 0;

    protected:
        ~IHotFixImpl() = default;
    };

    /// The implementation is owned elsewhere, as a rule by a node that is kept across scenes.
    using Creator = std::function<Ref<IHotFixImpl>()>;

    HotFix() = delete;

    /// Made by the creator on first use; empty while there is no creator.
    static Ref<IHotFixImpl> Current();
    static void SetHotFixCreator(Creator creator);
};

}  // namespace tyrsk
