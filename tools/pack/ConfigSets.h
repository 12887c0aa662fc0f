#pragma once

#include <map>
#include <string>
#include <vector>

#include "pack/Faults.h"
#include "pack/TableRecords.h"

namespace pack {

/// The files of one configuration pack, by name.
using ConfigSet = std::map<std::string, std::string>;

inline constexpr char kTextTableFile[] = "textConfig.txt";
/// Contains the MD5 of the manifest that belongs to the pack. The client then refuses any other manifest.
inline constexpr char kManifestMD5File[] = "ABMANIFEST.txt";
inline constexpr char kHotFixCodeFile[] = "KethraHotFix.dll";
/// Lists where each source file begins in the merged hot-fix code. Each entry has a line number, a space and the file's
/// path.
inline constexpr char kHotFixSymbolsFile[] = "KethraHotFix.pdb";

/// Whether the file belongs to the configuration packs.
bool IsConfigSource(const SourceFile& file);

/// Merges the tables, the texts and the hot-fix code into `count` sets.
std::vector<ConfigSet> BuildConfigSets(const std::vector<SourceFile>& files, size_t count, Faults& faults);
/// Returns the records of the tables that belong to every set. The result refers to `files`, so `files` must exist as
/// long as the result.
TableRecords ReadTables(const std::vector<SourceFile>& files, size_t setCount, Faults& faults);
/// Returns the set with the values that only the sandbox's clients get.
ConfigSet ForSandbox(ConfigSet set, const std::vector<SourceFile>& files, Faults& faults);

}  // namespace pack
