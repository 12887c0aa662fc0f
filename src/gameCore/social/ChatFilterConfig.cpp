#include "gameCore/social/ChatFilterConfig.h"

#include <ranges>

#include "Zevrin.CoreModule/Runtime.h"
#include "Zevrin.CoreModule/Strings.h"
#include "Zevrin.CoreModule/WordFilter.h"
#include "gameBase/Prelude.h"
#include "gameConfigs/ConfigsLoader.h"

namespace tyrsk {
namespace {

constexpr char16_t kMask = u'*';

struct BannedWords : Singleton<BannedWords> {
    WordFilter chatWordFilter;
};

const ConfigFileReceiver kReceiver(ConfigFile::ChatFilter, &ChatFilterConfig::LoadFromFile);

}  // namespace

void ChatFilterConfig::LoadFromFile(std::string_view text) {
    for (const auto line : std::views::split(WithoutByteOrderMark(text), '\n')) {
        BannedWords::Instance().chatWordFilter.AddWord(Trim({line.begin(), line.end()}));
    }
}

std::u16string ChatFilterConfig::FilterToUnicode(std::string_view text) {
    return BannedWords::Instance().chatWordFilter.FilterToUnicode(text, kMask);
}

bool ChatFilterConfig::IsExistFilterWord(std::string_view text) {
    return FilterToUnicode(text).find(kMask) != std::u16string::npos;
}

}  // namespace tyrsk
