#pragma once

#include <array>
#include <type_traits>
#include <utility>

#include "engine/scene/ComponentType.h"
#include "engine/scene/Node.h"
#include "engine/scene/Values.h"

// A component names its fields and handlers once, in its own .cpp and namespace. Layouts, clones and scripts rely on
// these declarations: they neither set nor copy a member that is not declared. Private members need DECLARED(Type) in
// the class.
//
//     STRUCT(TabEntry) { FIELD(title, button); }
//
//     COMPONENT(BagView, GameView) {
//         FIELD(sizeInfo, tabs, columns);   // a layout must bind each Ref; other fields have their defaults
//         OPTIONAL(emptyHint);              // a Ref that may stay empty
//         PROPERTY(title, Title, SetTitle);
//         HANDLER(OnSortClicked, OnFuncButtonClicked);
//     }
//
// The type of a field is any type with a ParseValue (Values.h), a Ref to a node or a component, an Event, a STRUCT, or
// a std::vector of these. The parameters of a handler are values with a ParseValue, or pointers to nodes and
// components.

/// `Base` is the nearest base class with a declaration. Its fields and handlers are inherited.
#define COMPONENT(Type, Base)                                                      \
    void DeclareMembers(::engine::Declarer<Type>);                                 \
    static const ::engine::ComponentType ENGINE_JOIN(kComponentType, __COUNTER__){ \
        #Type,                                                                     \
        typeid(Type),                                                              \
        ::engine::declaring::BaseId<Type, Base>(),                                 \
        ::engine::declaring::FactoryOf<Type>(),                                    \
        &::engine::declaring::IsInstance<Type>,                                    \
        [](::engine::ComponentType& t) {                                           \
            DeclareMembers(::engine::Declarer<Type>{t.ownFields, &t.ownHandlers}); \
        }};                                                                        \
    void DeclareMembers([[maybe_unused]] ::engine::Declarer<Type> declarer)

/// Declares a small struct for use in fields. Must come before the declarations that use it.
#define STRUCT(Type) inline void DeclareMembers(::engine::Declarer<Type> declarer)

#define FIELD(...) ENGINE_FOR_EACH(ENGINE_REQUIRED_FIELD, __VA_ARGS__)
#define OPTIONAL(...) ENGINE_FOR_EACH(ENGINE_OPTIONAL_FIELD, __VA_ARGS__)
/// A field whose name in layouts differs from the member's name: `FIELD_AS(grey, skeleton.grey)`.
#define FIELD_AS(name, member) ENGINE_FIELD(#name, member, true)

/// A field that is accessed through a getter and a setter. Layouts need not set it. The setter may be called before
/// OnCreate.
#define PROPERTY(name, Getter, Setter)                                                                         \
    declarer.Property(#name, ::engine::declaring::TypeOf<ENGINE_PROPERTY_TYPE(Getter)>(),                      \
                      [](void* object, bool write, const ::engine::FieldInfo::Visitor& visit) {                \
                          ENGINE_PROPERTY_TYPE(Getter) value = decltype(declarer)::From(object).Getter();      \
                          visit(&value);                                                                       \
                          if (write) decltype(declarer)::From(object).Setter(::engine::declaring::Raw(value)); \
                      })

#define HANDLER(...) ENGINE_FOR_EACH(ENGINE_HANDLER, __VA_ARGS__)
/// For a handler that is overloaded, or that has another name in layouts:
///
///     HANDLER_AS(Show, static_cast<void (Tip::*)(int)>(&Tip::Show))
#define HANDLER_AS(name, ...) declarer.template Handler<__VA_ARGS__>(#name)

// The rest of this file implements the macros above.

#define ENGINE_FIELD(name, member, required)                                                                          \
    declarer.Field(name, ::engine::declaring::TypeOf<decltype(decltype(declarer)::From(nullptr).member)>(), required, \
                   [](void* object) -> void* { return &decltype(declarer)::From(object).member; })
#define ENGINE_REQUIRED_FIELD(member) ENGINE_FIELD(#member, member, true)
#define ENGINE_OPTIONAL_FIELD(member) ENGINE_FIELD(#member, member, false)
#define ENGINE_HANDLER(method) HANDLER_AS(method, &decltype(declarer)::Self::method)
#define ENGINE_PROPERTY_TYPE(Getter) ::engine::declaring::Stored<decltype(decltype(declarer)::From(nullptr).Getter())>

#define ENGINE_JOIN_TOKENS(a, b) a##b
#define ENGINE_JOIN(a, b) ENGINE_JOIN_TOKENS(a, b)
#define ENGINE_PARENS ()
#define ENGINE_SCAN1(...) __VA_ARGS__
#define ENGINE_SCAN4(...) ENGINE_SCAN1(ENGINE_SCAN1(ENGINE_SCAN1(ENGINE_SCAN1(__VA_ARGS__))))
#define ENGINE_SCAN16(...) ENGINE_SCAN4(ENGINE_SCAN4(ENGINE_SCAN4(ENGINE_SCAN4(__VA_ARGS__))))
#define ENGINE_EACH(macro, first, ...) macro(first) __VA_OPT__(; ENGINE_EACH_AGAIN ENGINE_PARENS(macro, __VA_ARGS__))
#define ENGINE_EACH_AGAIN() ENGINE_EACH
/// Accepts up to 40 names.
#define ENGINE_FOR_EACH(macro, ...) ENGINE_SCAN16(ENGINE_SCAN16(ENGINE_EACH(macro, __VA_ARGS__)))

namespace engine::declaring {

template <class T>
bool IsInstance(const Component& component) {
    if constexpr (std::is_same_v<T, Component>) {
        return true;
    } else {
        return dynamic_cast<const T*>(&component) != nullptr;
    }
}

template <class T, class Base>
const std::type_info& BaseId() {
    static_assert(std::is_base_of_v<Base, T>, "the second name of COMPONENT is a base class of the first");
    return typeid(Base);
}

template <class T>
ComponentType::Factory FactoryOf() {
    if constexpr (std::is_default_constructible_v<T>) {
        return [] { return std::unique_ptr<Component>(new T()); };
    } else {
        return nullptr;
    }
}

template <class T>
struct Describe {
    static_assert(
        requires(T& value) { ParseValue(std::string_view(), value); },
        "this type needs a ParseValue, ENUM_NAMES or STRUCT before it can be declared");
    static constexpr ValueType kType{
        .id = &typeid(T),
        .parse = [](std::string_view text, void* value) { ParseValue(text, *static_cast<T*>(value)); },
        .copy = [](const void* from, void* to) { *static_cast<T*>(to) = *static_cast<const T*>(from); }};
};

template <class T>
    requires requires(Declarer<T> declarer) { DeclareMembers(declarer); }
struct Describe<T> {
    static const std::vector<FieldInfo>& Members() {
        static const std::vector<FieldInfo> members = [] {
            std::vector<FieldInfo> fields;
            DeclareMembers(Declarer<T>{fields, nullptr});
            return fields;
        }();
        return members;
    }
    static constexpr ValueType kType{.kind = ValueType::Kind::Struct, .id = &typeid(T), .members = &Members};
};

template <class T>
struct Describe<Ref<T>> {
    static constexpr ValueType kType{
        .kind = ValueType::Kind::Reference,
        .id = &typeid(T),
        .target = [](const void* value) -> Tracked* { return static_cast<const Ref<T>*>(value)->Get(); },
        .refer = [](void* value, Tracked* target) { *static_cast<Ref<T>*>(value) = static_cast<T*>(target); },
        .accepts = []() -> bool (*)(const Component&) {
            if constexpr (std::is_same_v<T, Node>) {
                return nullptr;
            } else {
                return &IsInstance<T>;
            }
        }()};
};

template <class T>
struct Describe<std::vector<T>> {
    using Array = std::vector<T>;
    static constexpr ValueType kType{
        .kind = ValueType::Kind::Array,
        .id = &typeid(Array),
        .element = &Describe<T>::kType,
        .size = [](const void* value) { return static_cast<const Array*>(value)->size(); },
        .resize = [](void* value, size_t size) { static_cast<Array*>(value)->resize(size); },
        .at = [](void* value, size_t index) -> void* { return &(*static_cast<Array*>(value))[index]; }};
};

template <class First = void, class...>
struct FirstOf {
    using Type = First;
};

template <class... Args>
struct Describe<Event<Args...>> {
    static constexpr ValueType kType{
        .kind = ValueType::Kind::Event,
        .id = &typeid(typename FirstOf<Args...>::Type),
        .event = [](void* value) -> EventBase* { return static_cast<Event<Args...>*>(value); }};
};

template <class T>
constexpr const ValueType* TypeOf() {
    return &Describe<T>::kType;
}

/// The type that stores a getter's result or a handler's parameter.
template <class T>
struct Storage {
    using Type = T;
};
template <class T>
struct Storage<T*> {
    using Type = Ref<std::remove_const_t<T>>;
};
template <>
struct Storage<std::string_view> {
    using Type = std::string;
};
template <class T>
using Stored = typename Storage<std::remove_cvref_t<T>>::Type;

template <class T>
const T& Raw(const T& value) {
    return value;
}
template <class T>
T* Raw(const Ref<T>& value) {
    return value.Get();
}

/// Converts the argument and stores it in `value`. Throws ValueError if that is impossible.
void ReadArgument(const Argument& argument, const ValueType& type, void* value);

template <class T>
T ArgumentAs(const Argument& argument) {
    T value{};
    ReadArgument(argument, *TypeOf<T>(), &value);
    return value;
}

template <class... Params>
struct Signature {
    static constexpr std::array<const ValueType*, sizeof...(Params)> kParameters{TypeOf<Stored<Params>>()...};

    static void Check([[maybe_unused]] const Argument* arguments) { (ArgumentAs<Stored<Params>>(*arguments++), ...); }

    template <class T, auto kMethod>
    static void Invoke(Component& target, [[maybe_unused]] const Argument* arguments) {
        [&]<size_t... I>(std::index_sequence<I...>) {
            (static_cast<T&>(target).*kMethod)(Raw(ArgumentAs<Stored<Params>>(arguments[I]))...);
        }(std::index_sequence_for<Params...>{});
    }
};
template <class Result, class Class, class... Params>
Signature<Params...> SignatureOf(Result (Class::*)(Params...));
template <class Result, class Class, class... Params>
Signature<Params...> SignatureOf(Result (Class::*)(Params...) const);

class DeclarerBase {
public:
    DeclarerBase(std::vector<FieldInfo>& fields, std::vector<HandlerInfo>* handlers)
        : fields(fields), handlers(handlers) {}

    void Field(const char* name, const ValueType* type, bool required, void* (*address)(void*));
    void Property(const char* name, const ValueType* type, void (*access)(void*, bool, const FieldInfo::Visitor&));

protected:
    void AddHandler(const HandlerInfo& handler);

private:
    std::vector<FieldInfo>& fields;
    std::vector<HandlerInfo>* handlers;
};

}  // namespace engine::declaring

namespace engine {

template <class T>
class Declarer : public declaring::DeclarerBase {
public:
    using Self = T;
    using DeclarerBase::DeclarerBase;

    static T& From(void* object) {
        if constexpr (std::is_base_of_v<Component, T>) {
            return *static_cast<T*>(static_cast<Component*>(object));
        } else {
            return *static_cast<T*>(object);
        }
    }

    template <auto kMethod>
    void Handler(const char* name) {
        using Signature = decltype(declaring::SignatureOf(kMethod));
        AddHandler({name, Signature::kParameters, &Signature::template Invoke<T, kMethod>, &Signature::Check});
    }
};

}  // namespace engine
