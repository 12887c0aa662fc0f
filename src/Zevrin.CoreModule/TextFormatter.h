#pragma once

#include <optional>
#include <string>
#include <vector>

namespace zevrin {

class ITextFormatorProvider {
public:
    virtual ~ITextFormatorProvider() = default;
    /// Returns nothing when the key is unknown.
    virtual std::optional<std::string> GetValue(const std::string& key) = 0;
};

/// A text with named placeholders, such as "Level {lv}". It is parsed once and can be filled many times. A key consists
/// of letters, digits and underscores. All other braces are normal text.
class TextFormatter {
public:
    explicit TextFormatter(std::string fmtStr);

    /// Replaces the placeholders by their values. Placeholders with an unknown key remain unchanged.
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
