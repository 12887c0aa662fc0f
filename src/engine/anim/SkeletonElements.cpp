// The elements of layouts that show a skeleton.

#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Guarded.h"
#include "engine/anim/SkeletonAnimation.h"
#include "engine/anim/SkeletonGraphic.h"
#include "engine/layout/Element.h"
#include "engine/ui/BoxElement.h"

namespace engine {
namespace {

/// Logs an error for each skin or animation that the skeleton does not have. The figure is then shown without it. Does
/// nothing if the element has no skeleton yet, because code will set it later.
void CheckNames(Element& element, const SkeletonHolder& holder) {
    element.WhenBuilt([&element, &holder] {
        const Skeleton& skeleton = holder.GetSkeleton();
        const SkeletonData* data = skeleton.Data().get();
        if (!data) return;
        const auto require = [&](const void* found, const char* kind, std::string_view name) {
            if (!found) Guarded(typeid(holder), [&] { element.Fail(Format("there is no {0} '{1}'", kind, name)); });
        };
        for (const std::string_view name : SplitWords(skeleton.startingSkin)) {
            require(data->FindSkin(name), "skin", name);
        }
        const std::string& animation = skeleton.startingAnimation;
        if (!animation.empty()) require(data->FindAnimation(animation), "animation", animation);
    });
}

}  // namespace

ELEMENT(Skeleton) {
    CheckNames(element, *element.Add<SkeletonAnimation>());
}

ELEMENT(Figure) {
    AddBox(element);
    CheckNames(element, *element.Add<SkeletonGraphic>());
}

}  // namespace engine
