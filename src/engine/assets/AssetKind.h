#pragma once

#include <functional>
#include <initializer_list>
#include <string_view>

#include "engine/assets/Archive.h"

namespace engine {

/// Converts the entries of one or more kinds to assets. A kind is registered in the file that implements it:
///
///     const AssetKind<SkeletonData> kSkeletons({"skel"}, [](const ArchiveEntry& entry, Archive& archive) {
///         return SkeletonData::Parse(entry.Text(), entry.source, ...archive.Load<Sprite>(name)...);
///     });
///
/// The packer stores a file unchanged if its extension is a registered kind without a pack step of its own. A new text
/// format therefore needs nothing else.
class AssetKindBase {
public:
    /// Throws when the entry is damaged. May load other assets of the same archive.
    using Decoder = std::function<Asset(const ArchiveEntry&, Archive&)>;

    /// Returns null for a kind that is not registered.
    static const AssetKindBase* Find(std::string_view kind);

    const AssetType type;
    const Decoder decode;

protected:
    AssetKindBase(std::initializer_list<const char*> kinds, AssetType type, Decoder decode);
};

template <class T>
class AssetKind : public AssetKindBase {
public:
    /// `decode` must return a shared pointer to T.
    template <class Decode>
    AssetKind(std::initializer_list<const char*> kinds, Decode decode)
        : AssetKindBase(kinds, AssetType::Of<T>(), [decode](const ArchiveEntry& entry, Archive& archive) {
              return Asset(entry.name, std::shared_ptr<const T>(decode(entry, archive)));
          }) {}
};

}  // namespace engine
