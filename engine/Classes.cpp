/*
 * Hands the engine's component types and asset kinds to the type and asset registries.
 * RegisterClasses is the one way in: the helpers above it are static, each covers one area, and it
 * runs them in turn, a single time per process. A plain type goes through RegisterTypes. A type
 * that is loaded by name gets an entry that couples it with a word for it, a folder, the endings
 * of its files and the function that reads them. A new class of either sort needs its header above
 * and its name in one of these lists.
 */
#include "engine/Classes.h"

#include "engine/animation/Animator.h"
#include "engine/animation/BodySolver.h"
#include "engine/animation/ContactShadow.h"
#include "engine/animation/Follower.h"
#include "engine/animation/SpringBones.h"
#include "engine/animation/Timeline.h"
#include "engine/base/Type.h"
#include "engine/behaviour/BehaviourTree.h"
#include "engine/browser/WebView.h"
#include "engine/controls/Badge.h"
#include "engine/controls/Button.h"
#include "engine/controls/ColourDot.h"
#include "engine/controls/Dots.h"
#include "engine/controls/DropDown.h"
#include "engine/controls/InputField.h"
#include "engine/controls/ItemStops.h"
#include "engine/controls/Joystick.h"
#include "engine/controls/ListView.h"
#include "engine/controls/PageDots.h"
#include "engine/controls/Progress.h"
#include "engine/controls/Sheet.h"
#include "engine/controls/Slider.h"
#include "engine/controls/TimeRing.h"
#include "engine/controls/Toggle.h"
#include "engine/controls/ToggleGroup.h"
#include "engine/draw/Camera.h"
#include "engine/draw/DetailLevels.h"
#include "engine/draw/Light.h"
#include "engine/draw/MaterialFile.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/ModelOutline.h"
#include "engine/draw/Particles.h"
#include "engine/draw/Polyline.h"
#include "engine/draw/SceneLight.h"
#include "engine/draw/SkinnedMeshRenderer.h"
#include "engine/draw/Trail.h"
#include "engine/draw/Volume.h"
#include "engine/editing/Editor.h"
#include "engine/editing/SceneView.h"
#include "engine/layout/GridLayout.h"
#include "engine/layout/LayoutSize.h"
#include "engine/layout/RowLayout.h"
#include "engine/layout/SizeFitter.h"
#include "engine/layout/WidePlace.h"
#include "engine/modelling/MeshTool.h"
#include "engine/models/Model.h"
#include "engine/models/PlacedModel.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/CapsuleCollider.h"
#include "engine/physics/CharacterController.h"
#include "engine/physics/Joint.h"
#include "engine/physics/MeshCollider.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/SphereCollider.h"
#include "engine/physics/Wheel.h"
#include "engine/scene/Assets.h"
#include "engine/scene/ClipPlayer.h"
#include "engine/scene/Persistent.h"
#include "engine/sound/SoundListener.h"
#include "engine/sound/SoundSource.h"
#include "engine/ui/Backdrop.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "engine/ui/LatePicture.h"
#include "engine/ui/Mask.h"
#include "engine/ui/MovingLetters.h"
#include "engine/ui/MovingPicture.h"
#include "engine/ui/Picture.h"
#include "engine/ui/SpriteAtlas.h"
#include "engine/ui/TextLinks.h"
#include "engine/video/VideoPlayer.h"

namespace engine {

static void RegisterUi() {
    RegisterTypes<Backdrop, Badge, Button, Canvas, CanvasGroup, CanvasScaler, ColourDot,
                  ColumnLayout, Dots, DropDown, GridLayout, Icon, InputField, ItemStops, Joystick,
                  Label, LatePicture, LayoutSize, ListRow, ListView, Mask, MovingLetters,
                  MovingPicture, PageDots, Picture, Progress, RowLayout, ScrollView, Sheet,
                  SizeFitter, Slider, TextLinks, TexturePicture, TimeRing, Toggle, ToggleGroup,
                  WidePlace>();
    // Textures and sprites are made from the same files, so one list serves both, and an ending
    // added here counts for both kinds. What differs is the loader.
    const std::vector<std::string_view> pictures = {".png", ".jpg", ".webp"};
    RegisterAssets(Texture::StaticType(), {"picture", "pictures/", pictures, &LoadTexture});
    RegisterAssets(Sprite::StaticType(), {"picture", "pictures/", pictures, &LoadSprite});
    // The ending is a slash, since an atlas is made from a whole folder under pictures/ and not
    // from a single file.
    RegisterAssets(SpriteAtlas::StaticType(),
                   {"folder of pictures", "pictures/", {"/"}, &SpriteAtlas::Load, true});
    RegisterAssets(IconShape::StaticType(), {"icon", "icons/", {".svg"}, &IconShape::Load, true});
}

static void RegisterFigures() {
    RegisterTypes<Animator, BodySolver, ContactShadow, Follower, HeadEffector, PlacedModel,
                  SpringBones, SpringCollider, Timeline>();
    // The folder is empty, so a model's name carries its whole path. AnimatorGraph::ClipOf builds
    // names of that kind from its clip folder and a slot, such as "people/walk".
    RegisterAssets(Model::StaticType(), {"model", "", {".glb", ".gltf"}, &Model::Load});
    // AnimatorGraph::ReadSheet spells out this folder and ending itself when it follows `like`, so
    // a change here has to be made there too.
    RegisterAssets(AnimatorGraph::StaticType(),
                   {"animator", "animators/", {".yaml"}, &AnimatorGraph::Load, true});
    // Skeletons lie in the same folder as the animators and have the same ending. One name
    // therefore means one file, and a skeleton can't share its name with an animator.
    RegisterAssets(Skeleton::StaticType(),
                   {"skeleton", "animators/", {".yaml"}, &Skeleton::Load, true});
}

static void RegisterDrawing() {
    RegisterTypes<Camera, DetailLevels, Light, MeshRenderer, ModelOutline, Particles, SceneLight,
                  Polyline, SkinnedMeshRenderer, Trail, Volume>();
    RegisterAssets(Material::StaticType(), {"material", "materials/", {".yaml"}, &LoadMaterial});
}

static void RegisterPhysics() {
    RegisterTypes<BoxCollider, CapsuleCollider, CharacterController, Joint, MeshCollider,
                  PhysicMaterial, RigidBody, SphereCollider, Wheel>();
}

static void RegisterSound() {
    RegisterTypes<SoundListener, SoundSource, VideoPlayer, WebView>();
    RegisterAssets(SoundClip::StaticType(),
                   {"sound", "sounds/", {".ogg", ".mp3", ".wav"}, &SoundClip::Load});
}

void RegisterClasses() {
    // The initializer of a local static runs once, even if several threads arrive together: the
    // others wait until it is done. Nothing that is called from inside may call RegisterClasses
    // again, because entering an initializer that is still running is undefined in C++.
    static const bool registered = [] {
        RegisterTypes<BehaviourTree, ClipPlayer, Persistent>();
        RegisterAssets(TreeFile::StaticType(),
                       {"behaviour tree", "behaviours/", {".yaml"}, &TreeFile::Load, true});
        RegisterUi();
        RegisterFigures();
        RegisterPhysics();
        RegisterSound();
        RegisterDrawing();
        RegisterTypes<EditableMesh, Editor, Handles, MeshTool, SceneView>();
        return true;
    }();
    (void)registered;
}

} // namespace engine
