#include "Zevrin.CoreModule/CRC32.h"

#include <string>

#include "Zevrin.CoreModule/Utf16.h"

namespace zevrin {

int32_t CRC32::GetCRC32ASCII(std::string_view text) {
    std::string ascii;
    for (const char32_t character : ToUtf32(text)) ascii += character < 0x80 ? static_cast<char>(character) : '?';
    return static_cast<int32_t>(Checksum(ascii));
}

int32_t CRC32::GetCRC32Unicode(std::string_view text) {
    const std::u16string units = ToUtf16(text);
    return static_cast<int32_t>(GetCRC32({reinterpret_cast<const uint8_t*>(units.data()), units.size() * 2}));
}

}  // namespace zevrin
