/*
 * Shows an icon sprite chosen by type and id, together with optional overlays for corner, quality,
 * strengthening and glow. The setters store each value and touch the display only when it differs,
 * and the combined setters go through the single ones. RefreshShow skips that comparison and
 * applies the stored state to everything.
 */
#include "gameBase/UIKit/IconImage.h"

#include <utility>

#include "engine/assets/AssetValue.h"
#include "engine/scene/Declare.h"
#include "gameBase/archives/SpriteAtlasMgr.h"

namespace tyrsk {
namespace {

constexpr const char* kAtlasPrefix = "icons_atlas_";

void ChangeOverlay(int& state, int value, const Ref<StateImage>& overlay) {
    // The value is stored even without an overlay, so RefreshShow can apply it if one is bound
    // later.
    if (std::exchange(state, value) != value && overlay) overlay->SetState(value);
}

}  // namespace

COMPONENT(IconImageGlowShow, Component) {}

COMPONENT(IconImage, Component) {
    FIELD(iconType, defaultIconSprite);
    OPTIONAL(iconShowImage, cornerShow, qualityShow, strengthenLevelShow, glowShow);
    // Declared as fields, so that a cloned icon keeps its state.
    FIELD(iconId, corner, quality, glow, strengthenLevel, hadInitedImage);
}

void IconImage::InitImage() {
    // When no image is found, hadInitedImage stays false, so a later call can try again.
    if (!iconShowImage) iconShowImage = GetNode()->Get<Image>();
    // Take the default sprite only once: later the image may already show another icon.
    if (!iconShowImage || std::exchange(hadInitedImage, true)) return;
    if (!defaultIconSprite) defaultIconSprite = iconShowImage->GetSprite();
}

SpritePtr IconImage::FindSprite() const {
    // An empty type hides even the default icon.
    if (iconType.empty() || iconId == kNoIcon) return nullptr;
    if (iconId == kDefaultIcon && defaultIconSprite) return defaultIconSprite;
    return SpriteAtlasMgr::InitInstance().GetSprite(kAtlasPrefix + iconType, iconId);
}

void IconImage::RefreshIcon() {
    // Must come before SetSprite, or the layout's sprite could be replaced before it is remembered
    // as the default.
    InitImage();
    if (iconShowImage) iconShowImage->SetSprite(FindSprite());
}

void IconImage::SetIcon(std::string_view type, int id) {
    // Both parts must match: the same id in another type is a different icon.
    if (id == iconId && type == iconType) return;
    // `type` may be a view of iconType itself, as in SetIconId, so its text is copied into a new
    // string before the assignment.
    iconType = std::string(type);
    iconId = id;
    RefreshIcon();
}

void IconImage::SetCorner(int value) {
    ChangeOverlay(corner, value, cornerShow);
}

void IconImage::SetQuality(int value) {
    ChangeOverlay(quality, value, qualityShow);
}

void IconImage::SetStrengthenLevel(int value) {
    ChangeOverlay(strengthenLevel, value, strengthenLevelShow);
}

void IconImage::SetGlow(int value) {
    if (std::exchange(glow, value) != value && glowShow) glowShow->SetGlow(value);
}

void IconImage::SetIconIdGlow(int id, int newGlow) {
    SetIconId(id);
    SetGlow(newGlow);
}

void IconImage::SetIcon3(int id, int newGlow, int strengthenLev) {
    SetIconIdGlow(id, newGlow);
    SetStrengthenLevel(strengthenLev);
}

void IconImage::SetIcon4(int id, int newCorner, int newGlow, int strengthenLev) {
    // Passing the current quality leaves that overlay unchanged.
    SetIcon5(id, newCorner, quality, newGlow, strengthenLev);
}

void IconImage::SetIcon5(int id, int newCorner, int newQuality, int newGlow, int strengthenLev) {
    SetIcon(iconType, id, newCorner, newQuality, newGlow, strengthenLev);
}

void IconImage::SetIcon(std::string_view type, int id, int newCorner, int newQuality, int newGlow, int strengthenLev) {
    SetIcon(type, id);
    SetCorner(newCorner);
    SetQuality(newQuality);
    SetStrengthenLevel(strengthenLev);
    SetGlow(newGlow);
}

void IconImage::RefreshShow() {
    RefreshIcon();
    if (cornerShow) cornerShow->SetState(corner);
    if (qualityShow) qualityShow->SetState(quality);
    if (strengthenLevelShow) strengthenLevelShow->SetState(strengthenLevel);
    if (glowShow) glowShow->SetGlow(glow);
}

// Tints only the icon, not the overlays. The color is not stored, so a call without an image has
// no effect.
void IconImage::SetImageColor(const Color& color) {
    if (iconShowImage) iconShowImage->SetColor(color);
}

}  // namespace tyrsk
