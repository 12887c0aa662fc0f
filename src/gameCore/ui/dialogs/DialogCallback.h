#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <type_traits>
#include <typeinfo>

#include "engine/scene/Event.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// The results of a dialog with two buttons.
inline constexpr uint8_t kDialogCancel = 0;
inline constexpr uint8_t kDialogOk = 1;

/// The button is hidden when it has no label.
using ButtonLabel = std::optional<std::string>;

/// The callback for the answer to a dialog. A dialog can outlive its caller. So a callback that captures `this` must
/// name its owner, and is ignored when the owner has been destroyed: `{this, [this](uint8_t result, const Any&) { ...
/// }}`.
///
/// Dialogs compare callbacks to recognise a repeated request. Two callbacks are equal when they have the same function,
/// the same owner and the same captured values. A callback that captures a string, a Ref or another object that cannot
/// be copied byte by byte is never equal to another.
template <class... Args>
class DialogCallback {
public:
    DialogCallback() = default;
    DialogCallback(std::nullptr_t) {}

    template <class F>
        requires(std::is_invocable_v<F&, Args...> && !std::is_same_v<F, DialogCallback>)
    DialogCallback(F function) : DialogCallback(nullptr, std::move(function)) {}

    template <class F>
        requires std::is_invocable_v<F&, Args...>
    DialogCallback(const Tracked* owner, F function)
        : callback(owner, function), owner(owner), type(&typeid(F)), comparable(std::is_trivially_copyable_v<F>) {
        if (comparable && !std::is_empty_v<F>) captures.assign(reinterpret_cast<const char*>(&function), sizeof(F));
    }

    /// Does nothing when there is no function or its owner has been destroyed.
    void operator()(Args... args) const { callback(args...); }

    bool operator==(const DialogCallback& other) const {
        return comparable && *type == *other.type && owner == other.owner && captures == other.captures;
    }

private:
    Callback<Args...> callback;
    Lifetime owner;
    const std::type_info* type = &typeid(void);
    bool comparable = true;
    std::string captures;
};

}  // namespace tyrsk
