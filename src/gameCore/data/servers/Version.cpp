/*
 * Reads a dotted version number into four parts that compare from left to right. The text is
 * trimmed and checked as a whole first, so the loop only has to cut off and convert one part after
 * another: "1.20" gives 1, 20, -1, -1.
 */
#include "gameCore/data/servers/Version.h"

#include <algorithm>

#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Strings.h"

namespace tyrsk {

using namespace zevrin;

Version Version::Parse(std::string_view text) {
    const auto malformed = [text] { return FormatError(Format("\"{0}\" is not a version number", text)); };
    Version version;
    std::string_view rest = Trim(text);
    const size_t count = std::ranges::count(rest, '.') + 1;
    if (!IsDottedDigits(rest) || count < 2 || count > version.parts.size()) throw malformed();

    for (size_t i = 0; i < count; ++i) {
        // The last part has no dot: `dot` is then npos, and substr takes all that is left.
        const size_t dot = rest.find('.');
        const auto part = TryParseInt(rest.substr(0, dot));
        if (!part) throw malformed();
        version.parts[i] = *part;
        if (dot != rest.npos) rest.remove_prefix(dot + 1);
    }
    return version;
}

bool Version::IsDottedDigits(std::string_view text) {
    return !text.empty() && text.find_first_not_of("0123456789.") == text.npos && !text.starts_with('.') &&
           !text.ends_with('.') && text.find("..") == text.npos;
}

}  // namespace tyrsk
