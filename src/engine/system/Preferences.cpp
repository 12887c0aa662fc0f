#include "engine/system/Preferences.h"

#include <charconv>
#include <utility>

#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Logger.h"
#include "engine/system/Files.h"
#include "engine/system/Platform.h"
#include "engine/system/SaveQueue.h"
#include "engine/system/TextStore.h"

namespace engine {
namespace {

using namespace zevrin;

TextStore Read(const std::string& path) {
    return Files::Exists(path) ? TextStore::Parse(Files::ReadAllText(path)) : TextStore();
}

struct PreferenceFile : Singleton<PreferenceFile> {
    PreferenceFile() {
        try {
            store = Read(path);
        } catch (const IOError& error) {
            Logger::Warn(error.what());
        }
    }

    const std::string path = Files::Resolve(Platform::Instance().configFolder + "/preferences");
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
    Change(key, [value = std::string(value)](const std::string&) { return value; });
}

void Preferences::SetInt(std::string_view key, int value) {
    SetString(key, std::to_string(value));
}

void Preferences::Change(std::string_view key, std::function<std::string(const std::string& old)> change) {
    PreferenceFile& file = PreferenceFile::Instance();
    file.store.Set(key, change(file.store.Get(key)));
    SaveQueue::Instance().Add(file.path, [path = file.path, key = std::string(key), change = std::move(change)] {
        TextStore shared = Read(path);
        if (shared.Set(key, change(shared.Get(key)))) Files::WriteAllText(path, shared.ToText());
    });
}

}  // namespace engine
