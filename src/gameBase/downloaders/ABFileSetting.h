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

/// The content of the update server's version file, and the list of archives that the player may download later.
class ABFileSetting : public Singleton<ABFileSetting> {
public:
    /// Adds the archives in `text`, which has one name per line.
    void LoadNonessentialConfig(std::string_view text);
    /// Throws and changes nothing when the file is corrupted, lists a file twice or contains a name that fails
    /// IsPlainName.
    void LoadVersionData(ConstSegment bytes);

    /// Returns 0 when the version file does not list the file.
    int32_t TryGetFileSize(const std::string& fileName) const;
    bool IsBasisBundle(const std::string& abName) const { return !nonessential.contains(abName); }

    /// The MD5 of the current manifest, which is also the name of its file in the download folder.
    std::string ManifestFileMD5;
    /// The MD5 of the only manifest that the signed configuration allows. Empty if the configuration names none.
    std::string SignedManifestMD5;

private:
    std::set<std::string> nonessential;
    std::map<std::string, int32_t> fileSizeDic;
};

}  // namespace tyrsk
