#pragma once

#include <initializer_list>
#include <string>
#include <string_view>

namespace engine {

/// Returns a rich text that another player has written, so that nothing in it can begin a line of its own. Removes all
/// but the first blank of each run of blanks, because a long run would move the text after it to the next line. Only
/// tags that begin with one of `allowedTags` have an effect.
std::string AsSpoken(std::string text, std::initializer_list<std::string_view> allowedTags);

}  // namespace engine
