#pragma once

#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "Zevrin.CoreModule/Runtime.h"
#include "engine/layout/LayoutError.h"

namespace engine {

struct Markup;
struct SharedMarkup;

/// The data that layouts share: the theme's colours and styles, the pieces, and the additions. An addition contains
/// elements for a slot, a named place in another layout (docs/layouts.md). The data is read from files with the root
/// <Theme>, <Pieces>, <Piece>, <Additions> or <Addition>. Add these files before you instantiate a layout that uses
/// them.
class LayoutLibrary : public zevrin::Singleton<LayoutLibrary> {
public:
    LayoutLibrary();
    ~LayoutLibrary();

    /// Whether a file with this root element contains shared data instead of a layout. Works without a running engine.
    static bool IsSharedRoot(std::string_view elementName);

    /// Adds a file of shared data. A <Color> that names another colour needs that colour to be added earlier. Ignores a
    /// file whose name has already been added. Throws LayoutError.
    void Add(const std::string& file, std::string_view xml);
    /// Adds the shared files in `folder` and its subfolders. Returns the sorted paths of the other XML files. For tests
    /// and tools that read content/ without packing it.
    std::vector<std::string> AddFolder(const std::string& folder);

    /// The layout files and shared files that have been used so far.
    const std::set<std::string>& UsedFiles() const { return usedFiles; }
    /// Returns an error text for each addition to a slot that none of the layouts used so far contains.
    std::vector<std::string> UnplacedAdditions() const;

private:
    friend class LayoutBuilder;
    friend class LayoutTemplate;
    struct Expansions;

    /// Returns `source` with its styles, pieces and additions applied.
    Markup Expand(const Markup& source);
    /// Like Expand, but caches the result while `source` exists.
    std::shared_ptr<const Markup> Expanded(const std::shared_ptr<const Markup>& source);

    std::unique_ptr<SharedMarkup> shared;
    std::unique_ptr<Expansions> expansions;
    std::set<std::string> addedFiles;
    std::set<std::string> usedFiles;
    std::set<std::string> usedSlots;
};

}  // namespace engine
