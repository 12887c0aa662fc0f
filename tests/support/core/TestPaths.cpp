#include "support/core/TestPaths.h"

#include <filesystem>
#include <random>

#include "Zevrin.CoreModule/Paths.h"
#include "Zevrin.CoreModule/System.h"
#include "engine/system/NativeFiles.h"
#include "engine/system/SaveQueue.h"

namespace support {

namespace fs = std::filesystem;
using namespace engine;
using namespace zevrin;

// Uses the path of the running program. With a path that is compiled in, checkouts could not share their compiled
// files.
static std::string BuildFolder() {
    return Paths::Parent(Paths::Parent(System::ProgramPath()));
}

std::string SourcePath(const std::string& relative) {
    return Paths::Parent(Paths::Parent(BuildFolder())) + "/" + relative;
}

std::string BuildPath(const std::string& relative) {
    return BuildFolder() + "/" + relative;
}

void CopyTree(const std::string& from, const std::string& to) {
    fs::copy(Paths::ToNative(from), Paths::ToNative(to), fs::copy_options::recursive);
}

// Players also have such names. Windows misreads them where a text is used as a path without a conversion.
TempFolder::TempFolder() {
    std::random_device random;
    do {
        const auto name = Paths::ToNative("云山 仙途-" + std::to_string(random()));
        path = Paths::FromNative(fs::temp_directory_path() / name);
    } while (!fs::create_directory(Paths::ToNative(path)));
}

TempFolder::~TempFolder() {
    if (SaveQueue* saves = SaveQueue::TryInstance()) saves->Finish();  // it may still write into the folder
    NativeFiles::Remove(path);
}

}  // namespace support
