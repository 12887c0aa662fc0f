/*
 * Reads and writes single UTF-8 characters with the utf8 library, validating only when reading.
 */
#include "engine/text/Utf8.h"

#include <utf8.h>

#include <algorithm>
#include <iterator>

namespace engine {

namespace {
constexpr char32_t kReplacement = 0xFFFD;
constexpr size_t kLongestSequence = 4;
}  // namespace

char32_t NextCharacter(std::string_view text, size_t& offset) {
    const char* const start = text.data() + offset;
    // Four bytes are enough for any character. `offset` must be below the text's size. An error
    // later in this window does not matter, since only the first character is read.
    const char* const end = start + std::min(kLongestSequence, text.size() - offset);
    if (utf8::find_invalid(start, end) == start) {
        ++offset;
        return kReplacement;
    }
    const char* cursor = start;
    const char32_t character = utf8::unchecked::next(cursor);
    offset += static_cast<size_t>(cursor - start);
    return character;
}

void AppendCharacter(std::string& text, char32_t character) {
    utf8::unchecked::append(character, std::back_inserter(text));
}

}  // namespace engine
