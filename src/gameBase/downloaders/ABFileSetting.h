#pragma once

#include <cstdint>
#include <map>
#include <set>
#include <string>
#include <string_view>

#include "Zevrin.CoreModule/Buffers.h"
#include "Zevrin.CoreModule/Runtime.h"
#include "gameBase/Prelude.h"

namespace tyrsk {

/// What the update server's version file says, and which archives the player may leave for later.
class ABFileSetting : public Singleton<ABFileSetting> {
public:
    /// Adds the archives named in the text, one to a line.
    void LoadNonessentialConfig(std::string_view text);
    /// Throws, and changes nothing, when the file is damaged, names a file twice or holds a name that is not plain.
    void LoadVersionData(ConstSegment bytes);

    /// 0 for a file that the version file does not name.
    int32_t TryGetFileSize(const std::string& fileName) const;
    bool IsBasisBundle(const std::string& abName) const { return !nonessential.contains(abName); }

    /// The digest of the current manifest, under which it is stored.
    std::string ManifestFileMD5;

private:
    std::set<std::string> nonessential;
    std::map<std::string, int32_t> fileSizeDic;
};

}  // namespace tyrsk
