#include "gameBase/archives/SpriteAtlasMgr.h"

#include "Zevrin.CoreModule/Guarded.h"
#include "Zevrin.CoreModule/Logger.h"
#include "engine/assets/AssetNames.h"
#include "engine/assets/Assets.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Node.h"
#include "gameBase/tools/SceneInstance.h"

namespace tyrsk {

SpritePtr SpriteAtlasMgr::SpriteAtlasCache::GetSprite(std::string_view spriteName) const {
    if (!atlas) return nullptr;
    SpritePtr sprite = atlas->GetSprite(spriteName);
    if (!sprite) {
        Logger::Error("SpriteAtlas[{0}] GetSprite[{1}] null! spriteCount={2}", name, spriteName,
                      atlas->Sprites().size());
    }
    return sprite;
}

std::string SpriteAtlasMgr::SpriteAtlasCache::ToString() const {
    std::string names;
    if (atlas) {
        for (const auto& [spriteName, sprite] : atlas->Sprites()) names += (names.empty() ? "" : ",") + spriteName;
    }
    return name + "[" + names + "]";
}

SpriteAtlasMgr& SpriteAtlasMgr::InitInstance() {
    if (!HadInstance()) {
        Node* node = Node::Create("_spriteAtlasManager");
        node->KeepAcrossScenes();
        SceneInstance<SpriteAtlasMgr>::Set(node->Add<SpriteAtlasMgr>());
    }
    return Instance();
}

bool SpriteAtlasMgr::HadInstance() {
    return SceneInstance<SpriteAtlasMgr>::Get() != nullptr;
}

SpriteAtlasMgr& SpriteAtlasMgr::Instance() {
    return *Ref<SpriteAtlasMgr>(SceneInstance<SpriteAtlasMgr>::Get());
}

void SpriteAtlasMgr::OnEnable() {
    Assets::SetAtlasSource(std::bind_front(&SpriteAtlasMgr::RequestAtlas, this));
}

void SpriteAtlasMgr::OnDisable() {
    Assets::SetAtlasSource(nullptr);
}

SpritePtr SpriteAtlasMgr::GetSprite(const std::string& atlasName, std::string_view spriteName) {
    return LoadSpriteAtlas(atlasName).GetSprite(spriteName);
}

SpritePtr SpriteAtlasMgr::GetSprite(const std::string& atlasName, int32_t spriteId) {
    return GetSprite(atlasName, std::to_string(spriteId));
}

void SpriteAtlasMgr::PreloadSpriteAtlas(const std::string& atlasName) {
    if (!spriteAtlas.contains(atlasName)) ABManager::UIInstance().Load(atlasName, "", ABLoadType::ImageAtlas, this);
}

const SpriteAtlasMgr::SpriteAtlasCache& SpriteAtlasMgr::LoadSpriteAtlas(const std::string& atlasName) {
    if (const auto found = spriteAtlas.find(atlasName); found != spriteAtlas.end()) return found->second;

    SpriteAtlasCache cache{atlasName};
    if (const ArchivePtr archive = ABManager::Instance().Load(atlasName)) {
        Guarded(atlasName, [&] { cache.atlas = archive->Load<SpriteAtlas>(DefaultAssetName(atlasName)); });
    }
    if (!cache.atlas) Logger::Error("SpriteAtlasMgr LoadSpriteAtlas NULL:{0}", atlasName);
    return spriteAtlas[atlasName] = std::move(cache);
}

std::shared_ptr<const SpriteAtlas> SpriteAtlasMgr::RequestAtlas(const std::string& atlasName) {
    return LoadSpriteAtlas(atlasName).atlas;
}

void SpriteAtlasMgr::OnArchiveAssetLoad(const AssetRequest* request, const std::string& archiveName,
                                        const std::string& assetName) {
    if (!request) return Logger::Debug("SpriteAtlasMgr load null ab={0}, asset={1}", archiveName, assetName);
    Logger::Debug("SpriteAtlasMgr load OK ab={0}, asset={1}", archiveName, assetName);
    spriteAtlas[archiveName] = {archiveName, request->As<SpriteAtlas>()};
}

void SpriteAtlasMgr::PrintLogAtlas(const std::string& atlasName) const {
    const auto found = spriteAtlas.find(atlasName);
    Logger::Debug(found != spriteAtlas.end() ? found->second.ToString() : "spriteAtlas[" + atlasName + "] not loaded!");
}

}  // namespace tyrsk
