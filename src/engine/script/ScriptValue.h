#pragma once

#include <concepts>
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <typeinfo>
#include <utility>
#include <variant>
#include <vector>

#include "Zevrin.CoreModule/Any.h"
#include "Zevrin.CoreModule/Errors.h"

namespace engine {

using namespace zevrin;

class HostObject;
class ScriptValue;

using ScriptArgs = std::span<const ScriptValue>;
using ScriptEntries = std::vector<std::pair<ScriptValue, ScriptValue>>;

/// An error in a script, or in what it asked of the client.
struct ScriptError : Error {
    using Error::Error;
};

/// A table or a function of a script. Once its interpreter has gone it reads as empty, and calling it does nothing.
/// Whatever runs script code throws ScriptError.
class ScriptRef {
public:
    struct Slot;

    ScriptRef() = default;
    explicit ScriptRef(std::shared_ptr<const Slot> slot) : slot_(std::move(slot)) {}

    explicit operator bool() const;
    /// For the same table or function.
    bool operator==(const ScriptRef& other) const;
    const Slot* GetSlot() const { return slot_.get(); }

    ScriptValue Call(ScriptArgs args = {}) const;
    /// `table[name]`, inherited fields included.
    ScriptValue Field(std::string_view name) const;
    /// The field, if that is a function of exactly so many parameters (`self` counts), or one that ends in `...`.
    ScriptRef Function(std::string_view name, size_t parameterCount) const;
    /// A table's own contents; these two run no script code.
    ScriptEntries Entries() const;
    std::vector<ScriptValue> Elements() const;

private:
    std::shared_ptr<const Slot> slot_;
};

/// What passes between the client and a script.
class ScriptValue {
public:
    using Host = std::shared_ptr<HostObject>;
    /// Becomes a new table as it enters the script.
    using NewTable = std::shared_ptr<const ScriptEntries>;

    ScriptValue() = default;
    template <std::integral T>
    ScriptValue(T number) : value(std::conditional_t<std::is_same_v<T, bool>, bool, int64_t>(number)) {}
    ScriptValue(double number) : value(number) {}
    ScriptValue(std::string text) : value(std::move(text)) {}
    ScriptValue(ScriptRef ref) : value(std::move(ref)) {}
    template <std::derived_from<HostObject> T>
    ScriptValue(std::shared_ptr<T> object) : value(Host(std::move(object))) {}

    static ScriptValue Table(ScriptEntries entries);
    /// Counted from 1.
    static ScriptValue List(std::vector<ScriptValue> elements);

    template <class T>
    const T* TryAs() const {
        return std::get_if<T>(&value);
    }
    bool IsNil() const { return TryAs<std::monostate>(); }
    /// Anything but nil and false.
    bool IsTrue() const { return TryAs<bool>() ? *TryAs<bool>() : !IsNil(); }
    HostObject* AsHost() const { return TryAs<Host>() ? TryAs<Host>()->get() : nullptr; }

    // These take nil for zero or empty, and throw ScriptError for a value of another kind.
    int64_t AsInteger() const;
    double AsNumber() const;
    std::string AsText() const;
    ScriptRef AsRef() const;

    /// A whole number becomes an int32_t where it fits, any other number a float.
    Any ToAny() const;
    std::string ToString() const;
    [[noreturn]] void FailNot(std::string_view wanted) const;

    std::variant<std::monostate, bool, int64_t, double, std::string, ScriptRef, Host, NewTable> value;
};

/// Something of the client's as a script sees it. What an object does not support throws ScriptError.
class HostObject {
public:
    virtual ~HostObject() = default;

    virtual std::string TypeName() const = 0;
    /// Equal for two views of one thing; null once that is gone.
    virtual const void* Identity() const { return this; }
    /// The C++ object if it is of exactly this type, else null.
    virtual void* Address(const std::type_info&) const { return nullptr; }
    /// What the client's own code would put in an Any for it; empty when there is no such form.
    virtual Any ToAny() const { return {}; }

    virtual ScriptValue Get(const ScriptValue& key) const;
    virtual void Set(const ScriptValue& key, const ScriptValue& value) const;
    virtual ScriptValue Call(ScriptArgs args) const;
    virtual int64_t Length() const;

protected:
    [[noreturn]] void FailGone() const;
};

}  // namespace engine
