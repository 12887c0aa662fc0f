#include "support/engine/TestFigure.h"

#include "Zevrin.CoreModule/Format.h"

namespace support {
namespace {

using namespace engine;

struct Piece {
    const char* name;
    int width, height;
    Vec2 pivot;
    const char* shapes;
};

constexpr Piece kPieces[] = {
    {"leg", 12, 22, {0.4f, 1}, R"(<path d="M1 0h8v16l3 2v4H1z" fill="#2a2a33"/>)"},
    {"robe", 40, 54, {0.5f, 0.35f}, R"(<path d="M10 1h20l9 50q-19 4-38 0z" fill="#fff" stroke="#223"/>)"},
    {"sash",
     28,
     26,
     {0.5f, 0.1f},
     R"(<path d="M6 1l8 12 8-12M14 13l-4 7" fill="none" stroke="#4a8fd0" stroke-width="3"/>
                                      <rect y="19" width="28" height="6" fill="#4a8fd0"/>)"},
    {"arm", 16, 32, {0.5f, 0.92f}, R"(<circle cx="8" cy="28" r="4" fill="#f3d5b8"/>
                                      <path d="M5 1h6l4 25H1z" fill="#fff" stroke="#223"/>)"},
    {"face", 28, 28, {0.5f, 0.05f}, R"(<circle cx="14" cy="14" r="13" fill="#f3d5b8"/>
                                       <circle cx="12" cy="16" r="1.5"/><circle cx="21" cy="16" r="1.5"/>)"},
    {"hair", 30, 28, {0.5f, 0}, R"(<path d="M1 27a14 16 0 1 1 28-4q-16-6-28 4z" fill="#1c1c24"/>
                                   <circle cx="14" cy="6" r="6" fill="#1c1c24"/>
                                   <rect x="3" y="6" width="22" height="2" fill="#c9a85c"/>)"},
    {"sword", 10, 48, {0.5f, 0.12f}, R"(<path d="M5 0l2 5v33H3V5z" fill="#dfe9f2"/>
                                        <path d="M0 37h10v3H7v8H3v-8H0z" fill="#c9a85c"/>)"},
};

constexpr const char* kSkeleton = R"(
bone root
bone body root y=28
bone legB root x=5 y=21
bone legF root x=-5 y=21
bone head body y=32
bone armB body x=8 y=30 angle=15
bone armF body x=-8 y=30 angle=-10
bone hand armB y=-25 angle=-50

slot legB legB sprite=leg
slot legF legF sprite=leg
slot sword hand
slot armB armB sprite=arm
slot robe body
slot sash body y=10
slot face head
slot hair head y=12
slot armF armF sprite=arm

skin pink robe=#d9869a armB=#d9869a armF=#d9869a
skin brown robe=#8a6a44 armB=#8a6a44 armF=#8a6a44
skin unarmed sword=none

clip stand 2 loop
  body y 0 1.5 0
clip walk 0.8 loop
  legB angle -20 20 -20
  legF angle 20 -20 20
clip run 0.5 loop
  body y 0 3 0 3 0
  body angle -8
  legB angle -40 40 -40
  legF angle 40 -40 40
  armB angle 30 -30 30
  armF angle -35 35 -35
clip attack 0.5
  armB angle 0:0 0.4:150 0.6:30 1:0
  hand angle 0:0 0.4:-10 0.6:-60 1:0
  body angle 0:0 0.4:8 0.6:-14 1:0
clip cast 0.8
  armB angle 0 110 110 0
  armF angle 0 120 120 0
clip hurt 0.3
  body angle 0 18 0
clip dead 0.6
  root angle 0 90
  sword alpha 1 0
)";

constexpr const char* kController = R"(
param stx
param sty
param bAct
param actPose
param attackPose
param hurtState

layer move
  state run when stx>2.5
  state walk when stx>0
  state stand default
layer act weight=0
  state attack2 clip=attack2,attack,walk when bAct actPose=0 attackPose=1
  state attack when bAct actPose=0
  state mine length=2 when bAct actPose=4
  state cast when bAct
layer hurt weight=0
  state hurt when hurtState=1
  state dead when hurtState>1
)";

SpritePtr MakePiece(std::string_view name) {
    constexpr float kDensity = 2;
    for (const Piece& piece : kPieces) {
        if (piece.name != name) continue;
        const std::string svg =
            zevrin::Format(R"(<svg width="{0}" height="{1}">{2}</svg>)", piece.width, piece.height, piece.shapes);
        return Sprite::Create(Bitmap::FromSvg(svg, kDensity),
                              {.name = piece.name, .pivot = piece.pivot, .density = kDensity}, PageGroup::World);
    }
    return nullptr;
}

}  // namespace

SkeletonDataPtr MakeTestFigure() {
    return SkeletonData::Parse(kSkeleton, "figure.skel", MakePiece);
}

AnimatorControllerPtr MakeTestController() {
    return AnimatorController::Parse(kController, "unit.anim");
}

}  // namespace support
