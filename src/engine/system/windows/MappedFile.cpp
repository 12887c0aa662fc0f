#include "engine/system/MappedFile.h"

#include <windows.h>

#include "Zevrin.CoreModule/Paths.h"

namespace engine {

MappedFile::MappedFile(const std::string& path) {
    const HANDLE file = CreateFileW(zevrin::Paths::ToNative(path).c_str(), GENERIC_READ,
                                    FILE_SHARE_READ | FILE_SHARE_DELETE, nullptr, OPEN_EXISTING, 0, nullptr);
    if (file == INVALID_HANDLE_VALUE) return;
    LARGE_INTEGER size{};
    GetFileSizeEx(file, &size);
    if (const HANDLE mapping = CreateFileMappingW(file, nullptr, PAGE_READONLY, 0, 0, nullptr)) {
        const void* const start = MapViewOfFile(mapping, FILE_MAP_READ, 0, 0, 0);
        if (start) bytes = {static_cast<const uint8_t*>(start), static_cast<size_t>(size.QuadPart)};
        CloseHandle(mapping);
    }
    CloseHandle(file);
}

MappedFile::~MappedFile() {
    if (!bytes.empty()) UnmapViewOfFile(bytes.data());
}

}  // namespace engine
