#pragma once

#include <optional>
#include <string>
#include <vector>

namespace zevrin {

class ITextFormatorProvider {
public:
    virtual ~ITextFormatorProvider() = default;
    /// Nothing for a key that the provider does not know.
    virtual std::optional<std::string> GetValue(const std::string& key) = 0;
};

/// A text with named placeholders, such as "Level {lv}", scanned once and filled many times.
/// A key is one or more letters, digits or underscores; any other braces are ordinary text.
class TextFormatter {
public:
    explicit TextFormatter(std::string fmtStr);

    /// A placeholder whose key the provider does not know stays as it is.
    std::string Format(ITextFormatorProvider& provider) const;

private:
    struct Match {
        size_t start;
        std::string key;
    };

    std::string formatStr;
    std::vector<Match> matches;
};

}  // namespace zevrin
