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

/// What layouts share: the theme's colours and styles, pieces, and additions to slots. These come from the files whose
/// root is <Theme>, <Pieces>, <Piece>, <Additions> or <Addition>, which are added before any layout is instantiated.
class LayoutLibrary : public zevrin::Singleton<LayoutLibrary> {
public:
    LayoutLibrary();
    ~LayoutLibrary();

    /// Whether a file with this root element belongs here and is no layout of its own. Needs no engine.
    static bool IsSharedRoot(std::string_view elementName);

    /// Files may come in any order; one whose name has been added before is passed over. Throws LayoutError.
    void Add(const std::string& file, std::string_view xml);
    /// Adds the shared files found anywhere beneath `folder` and returns the paths of the other XML files, sorted.
    /// For tests and tools that read content/ without packing it.
    std::vector<std::string> AddFolder(const std::string& folder);

    /// The files, shared ones included, that have gone into an instantiated layout so far.
    const std::set<std::string>& UsedFiles() const { return usedFiles_; }
    /// A message for each addition whose slot no instantiated layout has had so far.
    std::vector<std::string> UnplacedAdditions() const;

private:
    friend class LayoutBuilder;
    friend class LayoutTemplate;
    struct Expansions;

    /// `source` with its styles, pieces and additions worked in.
    Markup Expand(const Markup& source);
    /// The same, kept for as long as `source` lives.
    std::shared_ptr<const Markup> Expanded(const std::shared_ptr<const Markup>& source);

    std::unique_ptr<SharedMarkup> shared_;
    std::unique_ptr<Expansions> expansions_;
    std::set<std::string> addedFiles_;
    std::set<std::string> usedFiles_;
    std::set<std::string> usedSlots_;
};

}  // namespace engine
