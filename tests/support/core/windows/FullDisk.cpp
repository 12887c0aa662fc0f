// Windows cannot limit the size of files. So this replaces WriteFile in the import table of the C library, whose
// functions write with it.

#include "support/core/FullDisk.h"

#include <windows.h>

#include <stdexcept>
#include <string_view>

namespace support {
namespace {

int64_t room;

BOOL WINAPI WriteUnlessFull(HANDLE file, LPCVOID data, DWORD bytes, LPDWORD written, LPOVERLAPPED overlapped) {
    LARGE_INTEGER position{};
    const bool isOnDisk = GetFileType(file) == FILE_TYPE_DISK;
    if (isOnDisk && SetFilePointerEx(file, {}, &position, FILE_CURRENT) && position.QuadPart + bytes > room) {
        SetLastError(ERROR_DISK_FULL);
        return FALSE;
    }
    return WriteFile(file, data, bytes, written, overlapped);
}

/// Returns where a module stores the address of a function that it imports.
ULONGLONG* FindImport(HMODULE module, std::string_view function) {
    const auto at = [module](DWORD offset) { return reinterpret_cast<char*>(module) + offset; };
    const DWORD headers = reinterpret_cast<IMAGE_DOS_HEADER*>(module)->e_lfanew;
    const IMAGE_DATA_DIRECTORY& imports =
        reinterpret_cast<IMAGE_NT_HEADERS*>(at(headers))->OptionalHeader.DataDirectory[IMAGE_DIRECTORY_ENTRY_IMPORT];
    for (auto* library = reinterpret_cast<IMAGE_IMPORT_DESCRIPTOR*>(at(imports.VirtualAddress)); library->Name;
         ++library) {
        const auto* name = reinterpret_cast<IMAGE_THUNK_DATA*>(at(library->OriginalFirstThunk));
        auto* address = reinterpret_cast<IMAGE_THUNK_DATA*>(at(library->FirstThunk));
        for (; name->u1.AddressOfData; ++name, ++address) {
            if (IMAGE_SNAP_BY_ORDINAL(name->u1.Ordinal)) continue;
            const auto* entry = reinterpret_cast<IMAGE_IMPORT_BY_NAME*>(at(static_cast<DWORD>(name->u1.AddressOfData)));
            if (entry->Name == function) return &address->u1.Function;
        }
    }
    throw std::runtime_error("the module does not import this function");
}

void LetCLibraryWriteWith(decltype(&WriteFile) function) {
    ULONGLONG* const import = FindImport(GetModuleHandleA("msvcrt"), "WriteFile");
    DWORD protection = 0;
    VirtualProtect(import, sizeof *import, PAGE_READWRITE, &protection);
    *import = reinterpret_cast<ULONGLONG>(function);
    VirtualProtect(import, sizeof *import, protection, &protection);
}

}  // namespace

FullDisk::FullDisk(int64_t bytes) {
    room = bytes;
    LetCLibraryWriteWith(WriteUnlessFull);
}

FullDisk::~FullDisk() {
    LetCLibraryWriteWith(WriteFile);
}

}  // namespace support
