#include "Zevrin.CoreModule/Format.h"

#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Utf16.h"

namespace zevrin {
namespace {

/// Some formats are downloaded. This limit prevents a large width in them from using up the memory.
constexpr size_t kMaxNumber = 9999;

struct Placeholder {
    size_t index = 0;
    size_t width = 0;
    bool padRight = false;
    std::string_view spec;
};

class FormatParser {
public:
    explicit FormatParser(std::string_view format) : mFormat(format), mRest(format) {}

    /// Copies literal text up to the next placeholder and skips its opening brace. Returns false at the end of the
    /// format.
    bool CopyLiteral(std::string& out) {
        while (!mRest.empty()) {
            const char c = mRest.front();
            mRest.remove_prefix(1);
            if ((c == '{' || c == '}') && !Take(c)) {
                if (c == '}') Fail("unmatched closing brace");
                return true;
            }
            out += c;
        }
        return false;
    }

    Placeholder ReadPlaceholder() {
        Placeholder placeholder;
        placeholder.index = ReadNumber();
        if (Take(',')) {
            SkipBlanks();
            placeholder.padRight = Take('-');
            placeholder.width = ReadNumber();
        }
        if (Take(':')) {
            placeholder.spec = mRest.substr(0, mRest.find_first_of("{}"));
            mRest.remove_prefix(placeholder.spec.size());
        }
        if (!Take('}')) Fail("unclosed placeholder");
        return placeholder;
    }

    [[noreturn]] void Fail(const char* reason) const {
        throw FormatError(std::string(reason) + " in format \"" + std::string(mFormat) + '"');
    }

private:
    bool Take(char c) {
        if (!mRest.starts_with(c)) return false;
        mRest.remove_prefix(1);
        return true;
    }

    void SkipBlanks() {
        while (Take(' ')) continue;
    }

    bool AtDigit() const { return !mRest.empty() && mRest.front() >= '0' && mRest.front() <= '9'; }

    size_t ReadNumber() {
        if (!AtDigit()) Fail("missing number");
        size_t number = 0;
        for (; AtDigit(); mRest.remove_prefix(1)) {
            number = number * 10 + static_cast<size_t>(mRest.front() - '0');
            if (number > kMaxNumber) Fail("number too large");
        }
        SkipBlanks();
        return number;
    }

    std::string_view mFormat;
    std::string_view mRest;
};

void Pad(std::string& out, size_t start, const Placeholder& placeholder) {
    const auto length = static_cast<size_t>(Utf16Length(std::string_view(out).substr(start)));
    if (length >= placeholder.width) return;
    out.insert(placeholder.padRight ? out.size() : start, placeholder.width - length, ' ');
}

}  // namespace

void FormatArg::AppendLiteral(std::string& out, const void* text, std::string_view) {
    out += static_cast<const char*>(text);
}

void VAppendFormat(std::string& out, std::string_view format, FormatArgs args) {
    FormatParser parser(format);
    while (parser.CopyLiteral(out)) {
        const Placeholder placeholder = parser.ReadPlaceholder();
        if (placeholder.index >= args.size()) parser.Fail("missing argument");
        const size_t start = out.size();
        args[placeholder.index].AppendTo(out, placeholder.spec);
        if (placeholder.width > 0) Pad(out, start, placeholder);
    }
}

std::string VFormat(std::string_view format, FormatArgs args) {
    std::string out;
    VAppendFormat(out, format, args);
    return out;
}

std::string ToText(FormatArg value, std::string_view spec) {
    std::string out;
    value.AppendTo(out, spec);
    return out;
}

}  // namespace zevrin
