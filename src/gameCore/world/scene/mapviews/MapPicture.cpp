#include "gameCore/world/scene/mapviews/MapPicture.h"

#include "gameBase/archives/ABManager.h"
#include "gameConfigs/tables/SceneTmpl.h"
#include "gameConfigs/tables/Template.h"

namespace tyrsk {

std::string MapPicture::NameOf(const config::SceneTmpl& st, int32_t homeModel) {
    const config::Template* home = homeModel != 0 ? config::Template::Find(homeModel) : nullptr;
    if (home) return std::to_string(home->smallMap);
    return st.smallMapId != 0 ? std::to_string(st.smallMapId) : st.sceneAsset;
}

void MapPicture::Load(const std::string& name, std::function<void(SpritePtr)> show) {
    wanted = name;
    const auto onLoaded = [this, name, show = std::move(show)](const AssetRequest* request) {
        if (name == wanted) show(request ? request->As<Sprite>() : nullptr);
    };
    ABManager::Instance().Load("smallmap/" + name, ABLoadType::SpriteImage, this, onLoaded);
}

}  // namespace tyrsk
