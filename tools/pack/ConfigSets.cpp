#include "pack/ConfigSets.h"

#include <algorithm>

#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Strings.h"
#include "pack/JsonMerge.h"

namespace pack {
namespace {

using zevrin::Format;
using Sources = std::vector<const SourceFile*>;

Sources Below(const std::vector<SourceFile>& files, std::string_view folder) {
    Sources below;
    for (const SourceFile& file : files) {
        if (file.IsBelow(folder)) below.push_back(&file);
    }
    return below;
}

constexpr char kSandboxTables[] = "tables/sandbox";

std::string SetFolder(size_t set) {
    return Format("tables/set{0}", set);
}

std::string JoinLines(const Sources& parts) {
    std::string joined;
    for (const SourceFile* part : parts) {
        joined += part->text;
        if (!joined.empty() && !joined.ends_with('\n')) joined += '\n';
    }
    return joined;
}

/// Merges files into tables. For example, "Name.json" and all JSON files in the folder "Name" become the table
/// "Name.json".
void AddTables(const Sources& sources, std::string_view folder, ConfigSet& set, Faults& faults) {
    std::map<std::string, Sources> tables;
    for (const SourceFile* file : sources) {
        const std::string path = file->path.substr(folder.size() + 1);
        const size_t slash = path.find('/');
        tables[slash == std::string::npos ? path : path.substr(0, slash) + "." + file->Extension()].push_back(file);
    }
    for (const auto& [name, parts] : tables) {
        faults.Catch([&] { set[name] = name.ends_with(".json") ? MergeJson(parts) : JoinLines(parts); });
    }
}

/// Merges the texts into one table. Skips comments, which are lines that begin with "#" or contain no colon.
std::string MergeTexts(const Sources& sources, Faults& faults) {
    std::string table;
    std::map<std::string_view, std::string> places;  // where each key is defined
    for (const SourceFile* file : sources) {
        int number = 0;
        for (const std::string_view line : file->Lines()) {
            ++number;
            const size_t colon = line.find(':');
            if (colon == std::string_view::npos || line.starts_with('#')) continue;
            faults.Catch([&] {
                const std::string_view key = line.substr(0, colon);
                if (zevrin::Trim(key) != key) file->Fail(number, "the key begins or ends with a space");
                const auto [place, isNew] = places.emplace(key, Format("{0}:{1}", file->DisplayPath(), number));
                if (!isNew) file->Fail(number, Format("\"{0}\" is already defined at {1}", key, place->second));
            });
            (table += line) += '\n';
        }
    }
    return table;
}

void AddHotFix(const Sources& sources, ConfigSet& set) {
    int line = 1;
    for (const SourceFile* file : sources) {
        const std::string scope = "do " + JoinLines({file}) + "end\n";
        set[kHotFixCodeFile] += scope;
        set[kHotFixSymbolsFile] += Format("{0} {1}\n", line, file->DisplayPath());
        line += static_cast<int>(std::ranges::count(scope, '\n'));
    }
}

}  // namespace

bool IsConfigSource(const SourceFile& file) {
    return file.IsBelow("tables") || file.IsBelow("texts") || file.IsBelow("hotfix");
}

std::vector<ConfigSet> BuildConfigSets(const std::vector<SourceFile>& files, size_t count, Faults& faults) {
    Sources common = Below(files, "tables");
    std::erase_if(common, [](const SourceFile* file) { return file->IsBelow(kSandboxTables); });
    for (size_t i = 1; i < count; ++i) {
        std::erase_if(common, [&](const SourceFile* file) { return file->IsBelow(SetFolder(i)); });
    }

    ConfigSet first;
    first[kTextTableFile] = MergeTexts(Below(files, "texts"), faults);
    AddTables(common, "tables", first, faults);
    AddHotFix(Below(files, "hotfix"), first);

    std::vector<ConfigSet> sets(count, first);
    for (size_t i = 1; i < count; ++i) AddTables(Below(files, SetFolder(i)), SetFolder(i), sets[i], faults);
    return sets;
}

ConfigSet ForSandbox(ConfigSet set, const std::vector<SourceFile>& files, Faults& faults) {
    for (const SourceFile* file : Below(files, kSandboxTables)) {
        std::string& table = set[file->path.substr(sizeof kSandboxTables)];
        const SourceFile published{.path = file->path, .text = table};
        faults.Catch([&] { table = MergeJson({&published, file}); });
    }
    return set;
}

}  // namespace pack
