#include "engine/system/Preferences.h"

#include <charconv>

#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Logger.h"
#include "engine/system/FileLock.h"
#include "engine/system/Files.h"
#include "engine/system/Platform.h"
#include "engine/system/TextStore.h"

namespace engine {
namespace {

using namespace zevrin;

struct PreferenceFile : Singleton<PreferenceFile> {
    PreferenceFile() {
        try {
            store = Read();
        } catch (const IOError& error) {
            Logger::Warn(error.what());
        }
    }

    TextStore Read() const { return Files::Exists(path) ? TextStore::Parse(Files::ReadAllText(path)) : TextStore(); }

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
    if (Has(key) && GetString(key) == value) return;
    Change(key, [value](const std::string&) { return std::string(value); });
}

void Preferences::SetInt(std::string_view key, int value) {
    SetString(key, std::to_string(value));
}

void Preferences::Change(std::string_view key, const std::function<std::string(const std::string& old)>& change) {
    PreferenceFile& file = PreferenceFile::Instance();
    file.store.Set(key, change(file.store.Get(key)));
    try {
        const FileLock lock(file.path);
        TextStore shared = file.Read();
        if (shared.Set(key, change(shared.Get(key)))) Files::WriteAllText(file.path, shared.ToText());
    } catch (const IOError& error) {
        Logger::Warn(error.what());
    }
}

}  // namespace engine
