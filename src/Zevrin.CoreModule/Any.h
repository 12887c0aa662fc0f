#pragma once

#include <concepts>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <utility>

namespace zevrin {

namespace detail {

/// Whether T and its elements have `==`. Standard containers and pairs declare `==` even when their elements have none.
template <class T>
constexpr bool HasEquality() {
    if constexpr (!std::equality_comparable<T>) {
        return false;
    } else if constexpr (requires { typename T::first_type; }) {
        return HasEquality<typename T::first_type>() && HasEquality<typename T::second_type>();
    } else if constexpr (requires { typename T::value_type; }) {
        return HasEquality<typename T::value_type>();
    } else {
        return true;
    }
}

}  // namespace detail

/// Holds one immutable value of any type, or nothing: the parameter of a view, a list item, the context of a menu.
///
/// Read the value with the exact type that was stored. Exceptions: every kind of text is stored as `std::string`, and a
/// null pointer is stored as nothing. Copies are cheap because they share the value. Two `Any` are equal when they
/// share one value, or when their values have the same type and are equal by `==`.
class Any {
public:
    Any() = default;
    Any(std::nullptr_t) {}

    template <class T, class Value = std::decay_t<T>>
        requires(!std::is_same_v<Value, Any> && !std::is_null_pointer_v<Value>)
    Any(T&& value) {
        if constexpr (std::is_pointer_v<std::remove_cvref_t<T>> || requires { value.use_count(), value.get(); }) {
            if (value == nullptr) return;
        }
        using Stored = std::conditional_t<std::is_convertible_v<Value, std::string_view>, std::string, Value>;
        mBox = std::make_shared<const BoxOf<Stored>>(Stored(std::forward<T>(value)));
    }

    bool HasValue() const { return mBox != nullptr; }

    /// `typeid(void)` when empty.
    const std::type_info& Type() const { return mBox ? mBox->Type() : typeid(void); }

    template <class T>
    bool Is() const {
        return Type() == typeid(T);
    }

    /// The value, or null when it is not a `T`.
    template <class T>
    const T* TryAs() const {
        return Is<T>() ? &static_cast<const BoxOf<std::remove_cv_t<T>>&>(*mBox).value : nullptr;
    }

    /// The value; throws `InvalidCastError` when it is not a `T`.
    template <class T>
    const T& As() const {
        if (const T* value = TryAs<T>()) return *value;
        ThrowBadCast(typeid(T));
    }

    /// The value, or `fallback` when it is not a `T`.
    template <class T>
    T AsOr(T fallback = {}) const {
        const T* value = TryAs<T>();
        return value ? *value : fallback;
    }

    /// The text of a number, bool or string; the name of the type for any other value; "" when empty.
    std::string ToString() const;

    bool operator==(const Any& other) const;
    /// Whether both hold the same object: the same pointer, the same text, or copies of one `Any`. Other equal values
    /// that were stored separately are different objects.
    bool IsSame(const Any& other) const { return mBox == other.mBox || (mBox && mBox->IsHandle() && *this == other); }

private:
    struct Box {
        virtual ~Box() = default;
        virtual const std::type_info& Type() const = 0;
        /// The caller makes sure that `other` holds the same type.
        virtual bool Equals(const Box& other) const = 0;
        virtual bool IsHandle() const = 0;
    };

    template <class T>
    struct BoxOf final : Box {
        explicit BoxOf(T&& initial) : value(std::move(initial)) {}
        const std::type_info& Type() const override { return typeid(T); }
        bool Equals([[maybe_unused]] const Box& other) const override {
            if constexpr (detail::HasEquality<T>()) return value == static_cast<const BoxOf&>(other).value;
            return false;
        }
        bool IsHandle() const override {
            constexpr bool isSmartPointer = requires(const T& handle) { handle.operator->(), handle == nullptr; };
            return std::is_pointer_v<T> || isSmartPointer || std::is_same_v<T, std::string>;
        }
        T value;
    };

    [[noreturn]] void ThrowBadCast(const std::type_info& wanted) const;

    std::shared_ptr<const Box> mBox;
};

}  // namespace zevrin
