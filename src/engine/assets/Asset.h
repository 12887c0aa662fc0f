#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <type_traits>
#include <typeinfo>

namespace engine {

/// The type of assets that a load requests: one C++ type, or any type.
class AssetType {
public:
    static AssetType Any() { return AssetType(nullptr); }
    template <class T>
    static AssetType Of() {
        return AssetType(&typeid(T));
    }

    /// Whether a load with this type accepts an asset of the type `actual`.
    bool Accepts(AssetType actual) const { return !type || (actual.type && *type == *actual.type); }

private:
    explicit AssetType(const std::type_info* type) : type(type) {}

    const std::type_info* type;
};

/// A loaded asset of any type, or none. Assets never change, and stay valid after their archive is closed.
class Asset {
public:
    Asset() = default;
    template <class T>
    Asset(std::string name, std::shared_ptr<T> object)
        : name(std::move(name)), type(AssetType::Of<T>()), object(std::move(object)) {}

    const std::string& Name() const { return name; }
    explicit operator bool() const { return object != nullptr; }
    bool Is(AssetType wanted) const { return object && wanted.Accepts(type); }
    bool HasOtherHolders() const { return object.use_count() > 1; }

    /// Returns null when there is no asset, or when it has another type.
    template <class T>
    std::shared_ptr<const T> As() const {
        return Is(AssetType::Of<T>()) ? std::static_pointer_cast<const T>(object) : nullptr;
    }

private:
    std::string name;
    AssetType type = AssetType::Any();
    std::shared_ptr<const void> object;
};

/// The unchanged content of a file: text, or any bytes.
struct TextAsset {
    std::string text;

    std::span<const uint8_t> Bytes() const { return {reinterpret_cast<const uint8_t*>(text.data()), text.size()}; }
};

}  // namespace engine
