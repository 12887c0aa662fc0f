#include "Zevrin.CoreModule/Format.h"
#include "engine/assets/Resources.h"
#include "engine/render/Sprite.h"
#include "gallery/Gallery.h"
#include "gameBase/archives/SpriteAtlasMgr.h"

namespace tyrsk {
namespace {

constexpr size_t kIconsOnASheet = 16 * 9;

// Shows every icon at the size that it has in the bag. Icons that do not fit into Icons.png follow in Icons-2.png and
// so on.
APP_GALLERY(Icons) {
    std::vector<std::string> cells;
    const auto add = [&](const std::string& name, const SpriteAtlas& atlas, const char* cell) {
        for (const auto& [id, sprite] : atlas.Sprites()) cells.push_back(Format(cell, "@" + name + ":" + id));
    };
    for (const std::string kind : {"item", "skill", "buff", "head"}) {
        const std::string name = "icons_atlas_" + kind;
        add(name, *SpriteAtlasMgr::InitInstance().RequestAtlas(name), "<Slot icon='{0}'/>");
    }
    add("theme/coins", *Resources::Load<SpriteAtlas>("theme/coins"), "<Box><Image size='24' sprite='{0}'/></Box>");
    add("theme/hud", *Resources::Load<SpriteAtlas>("theme/hud"), "<Box><HudButton icon='{0}'/></Box>");

    for (size_t sheet = (cells.size() - 1) / kIconsOnASheet + 1; sheet > 0; --sheet) {
        std::string grid = "<Grid anchor='fill' color='#1c2b34' padding='28 16' cell='68 68' gap='9 9' columns='16'>";
        for (size_t i = (sheet - 1) * kIconsOnASheet; i < std::min(cells.size(), sheet * kIconsOnASheet); ++i) {
            grid += cells[i];
        }
        Show(grid + "</Grid>");
        if (sheet > 1) Picture(std::to_string(sheet));
    }
}

}  // namespace
}  // namespace tyrsk
