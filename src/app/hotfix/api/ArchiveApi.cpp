#include <algorithm>

#include "engine/layout/LayoutTemplate.h"
#include "engine/render/Sprite.h"
#include "engine/script/Bind.h"
#include "engine/ui/Image.h"
#include "gameBase/archives/ABManager.h"

namespace tyrsk {
namespace {

/// In the order of ABLoadType.
constexpr std::string_view kLoadTypeNames[] = {
    "None",           "Unknow",           "ObjectTemplate",         "PoolObjectTemplate",  "AllSoundClip",
    "SoundClip",      "AllShaderProgram", "ShaderProgram",          "AllTextureImage",     "TextureImage",
    "AllSpriteImage", "SpriteImage",      "AllAnimationController", "AnimationController", "AllTextResource",
    "TextResource",   "ImageAtlas"};
static_assert(std::size(kLoadTypeNames) == size_t(ABLoadType::ImageAtlas) + 1);

/// Calls `loaded` with the list of assets and `param`. The list is empty after a failure.
void LoadAssets(ABManager& manager, const std::string& abName, const std::string& assetName,
                const std::string& typeName, const ScriptRef& loaded, const ScriptValue& param) {
    const auto type = std::ranges::find(kLoadTypeNames, typeName);
    if (type == std::end(kLoadTypeNames)) throw ScriptError("there is no load type " + typeName);
    manager.Load(abName, assetName, ABLoadType(type - kLoadTypeNames), &manager, [=](const AssetRequest* request) {
        std::vector<std::shared_ptr<Asset>> assets;
        if (request) {
            for (const Asset& asset : request->AllAssets()) assets.push_back(std::make_shared<Asset>(asset));
        }
        CallScript(loaded, assets, param);
    });
}

template <class T>
std::shared_ptr<const T> RequireAsset(const Asset& asset) {
    if (auto object = asset.As<T>()) return object;
    throw ScriptError(asset.Name() + " is no " + ShortTypeName(typeid(T)));
}

}  // namespace

SCRIPT_CLASS(ABManager) {
    script.StaticProperty("Instance", [] { return &ABManager::Instance(); });
    script.StaticProperty("UIInstance", [] { return &ABManager::UIInstance(); });
    script.Method("Load", &LoadAssets);
    SCRIPT_METHODS(ExistAB);
}

SCRIPT_CLASS(Asset) {
    SCRIPT_PROPERTIES(Name);
    script.Property("text", [](Asset& asset) { return RequireAsset<TextAsset>(asset)->text; });
    script.Method("Instantiate",
                  [](Asset& asset, Node* parent) { return RequireAsset<LayoutTemplate>(asset)->Instantiate(parent); });
}

SCRIPT_CLASS(Image) {
    script.Method("SetSprite", [](Image& image, Asset& asset) { image.SetSprite(RequireAsset<Sprite>(asset)); });
}

}  // namespace tyrsk
