#include "engine/system/Preferences.h"

#include <charconv>

#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Logger.h"
#include "engine/system/Files.h"
#include "engine/system/Platform.h"
#include "engine/system/TextStore.h"

namespace engine {
namespace {

using namespace zevrin;

struct PreferenceFile : Singleton<PreferenceFile> {
    PreferenceFile() {
        try {
            if (Files::Exists(path)) store = TextStore::Parse(Files::ReadAllText(path));
        } catch (const IOError& error) {
            Logger::Warn(error.what());
        }
    }

    void Save() const {
        try {
            Files::WriteAllText(path, store.ToText());
        } catch (const IOError& error) {
            Logger::Warn(error.what());
        }
    }

    const std::string path = Platform::Instance().configFolder + "/preferences";
    TextStore store;
};

}  // namespace

bool Preferences::Has(std::string_view key) {
    return PreferenceFile::Instance().store.values.contains(key);
}

std::string Preferences::GetString(std::string_view key, std::string_view fallback) {
    return PreferenceFile::Instance().store.Get(key, fallback);
}

int Preferences::GetInt(std::string_view key, int fallback) {
    const std::string text = GetString(key);
    int value = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    return error == std::errc() && end == text.data() + text.size() ? value : fallback;
}

void Preferences::SetString(std::string_view key, std::string_view value) {
    PreferenceFile& file = PreferenceFile::Instance();
    if (file.store.Set(key, value)) file.Save();
}

void Preferences::SetInt(std::string_view key, int value) {
    SetString(key, std::to_string(value));
}

}  // namespace engine
