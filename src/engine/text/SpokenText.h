#pragma once

#include <initializer_list>
#include <string>
#include <string_view>

namespace engine {

/// Returns a rich text that another player has written, so that nothing in it can begin a line of its own. Replaces
/// each run of blanks by one blank, because a long run would move the text after it to the next line. Removes invisible
/// characters, because some of them join the characters around them to a word that does not fit into the line. Only
/// tags that begin with one of `allowedTags` have an effect.
std::string AsSpoken(std::string text, std::initializer_list<std::string_view> allowedTags);

}  // namespace engine
