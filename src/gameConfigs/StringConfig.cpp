#include "gameConfigs/StringConfig.h"

#include <algorithm>
#include <functional>
#include <unordered_map>
#include <utility>
#include <vector>

#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Random.h"
#include "Zevrin.CoreModule/Runtime.h"
#include "Zevrin.CoreModule/Strings.h"
#include "Zevrin.CoreModule/Utf16.h"
#include "engine/assets/Resources.h"
#include "engine/system/Platform.h"
#include "gameConfigs/FileErrors.h"

namespace tyrsk {
namespace {

constexpr std::string_view kLoadingTipPrefix = "LoadingTip_";
// Limits the record of missing keys. Some keys contain numbers from servers, so it could grow without end.
constexpr size_t kMaxMissingKeys = 1024;

struct KeyHash : std::hash<std::string_view> {
    using is_transparent = void;
};

struct Texts : zevrin::Singleton<Texts> {
    std::unordered_map<std::string, std::string, KeyHash, std::equal_to<>> strDic;
    std::vector<std::string> loadingTips;
    std::set<std::string> missingKeys;
};

/// Removes the first line from `text` and returns it. Lines end with LF, CR LF or CR.
std::string_view TakeLine(std::string_view& text) {
    const std::string_view line = text.substr(0, text.find_first_of("\r\n"));
    text.remove_prefix(line.size());
    if (text.starts_with('\r')) text.remove_prefix(1);
    if (text.starts_with('\n')) text.remove_prefix(1);
    return line;
}

}  // namespace

void StringConfig::LoadFromResources() {
    const std::string name = engine::Platform::IsIOS() ? "textConfig-ios" : "textConfig";
    if (const auto asset = engine::Resources::Load<engine::TextAsset>(name)) {
        config::WithFileNameInErrors(name, [&] { LoadFromFile(asset->text); });
    }
}

void StringConfig::LoadFromFile(std::string_view content) {
    content = zevrin::WithoutByteOrderMark(content);
    if (zevrin::IsBlank(content)) return;

    Texts::Instance().loadingTips.clear();
    for (int number = 1; !content.empty(); ++number) {
        const std::string_view line = TakeLine(content);
        if (zevrin::SanitizeUtf8(line) != line)
            throw zevrin::FormatError(zevrin::Format("line {0} is not UTF-8", number));
        const size_t colon = line.find(':');
        if (colon != std::string_view::npos) SetValue(line.substr(0, colon), line.substr(colon + 1));
    }
}

void StringConfig::SetValue(std::string_view key, std::optional<std::string_view> val) {
    Texts& texts = Texts::Instance();
    if (!val) {
        texts.strDic.erase(std::string(key));
        return;
    }
    texts.strDic[std::string(key)] = *val;
    if (key.starts_with(kLoadingTipPrefix)) texts.loadingTips.emplace_back(*val);
}

std::string StringConfig::GetValue(std::string_view key) {
    Texts& texts = Texts::Instance();
    if (const auto found = texts.strDic.find(key); found != texts.strDic.end()) return found->second;
    if (texts.missingKeys.size() < kMaxMissingKeys) texts.missingKeys.emplace(key);
    return std::string(key);
}

std::string StringConfig::GetValue(std::string_view type, int64_t id) {
    return GetValue(zevrin::Format("{0}_{1}", type, id));
}

std::string StringConfig::RandomLoadingTip() {
    const std::vector<std::string>& tips = Texts::Instance().loadingTips;
    return tips.empty() ? std::string() : tips[zevrin::Random::Range(0, static_cast<int32_t>(tips.size()))];
}

bool StringConfig::Contains(std::string_view key) {
    return Texts::Instance().strDic.contains(key);
}

std::set<std::string> StringConfig::TakeMissingKeys() {
    return std::exchange(Texts::Instance().missingKeys, {});
}

}  // namespace tyrsk
