#include "engine/Classes.h"

#include "engine/animation/Animator.h"
#include "engine/animation/BodySolver.h"
#include "engine/animation/SpringBones.h"
#include "engine/animation/Timeline.h"
#include "engine/base/Type.h"
#include "engine/draw/Camera.h"
#include "engine/draw/DetailLevels.h"
#include "engine/draw/Light.h"
#include "engine/draw/MaterialFile.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/ModelOutline.h"
#include "engine/draw/Particles.h"
#include "engine/draw/SceneLight.h"
#include "engine/draw/SkinnedMeshRenderer.h"
#include "engine/draw/Trail.h"
#include "engine/draw/Volume.h"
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
#include "engine/ui/Badge.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/Dots.h"
#include "engine/ui/DropDown.h"
#include "engine/ui/GridLayout.h"
#include "engine/ui/Icon.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/LayoutSize.h"
#include "engine/ui/ListView.h"
#include "engine/ui/Mask.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Progress.h"
#include "engine/ui/RowLayout.h"
#include "engine/ui/SafeArea.h"
#include "engine/ui/Sheet.h"
#include "engine/ui/SizeFitter.h"
#include "engine/ui/Slider.h"
#include "engine/ui/SpriteAtlas.h"
#include "engine/ui/TextLinks.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/ToggleGroup.h"
#include "engine/ui/WidePlace.h"

namespace engine {

static void RegisterUi() {
    RegisterTypes<Backdrop, Badge, Button, Canvas, CanvasGroup, CanvasScaler, ColumnLayout, Dots,
                  DropDown, GridLayout, Icon, InputField, Label, LayoutSize, ListRow, ListView,
                  Mask, Picture, Progress, RowLayout, SafeArea, ScrollView, Sheet, SizeFitter,
                  Slider, TextLinks, TexturePicture, Toggle, ToggleGroup, WidePlace>();
    RegisterAssets(Texture::StaticType(), &LoadTexture);
    RegisterAssets(Sprite::StaticType(), &LoadSprite);
    RegisterAssets(SpriteAtlas::StaticType(), &SpriteAtlas::Load);
    RegisterAssets(IconShape::StaticType(), &IconShape::Load);
}

static void RegisterFigures() {
    RegisterTypes<Animator, BodySolver, HeadEffector, PlacedModel, SpringBones, SpringCollider,
                  Timeline>();
    RegisterAssets(Model::StaticType(), &Model::Load);
    RegisterAssets(AnimatorGraph::StaticType(), &AnimatorGraph::Load);
    RegisterAssets(Skeleton::StaticType(), &Skeleton::Load);
}

static void RegisterDrawing() {
    RegisterTypes<Camera, DetailLevels, Light, MeshRenderer, ModelOutline, Particles, SceneLight,
                  SkinnedMeshRenderer, Trail, Volume>();
    RegisterAssets(Material::StaticType(), &LoadMaterial);
}

static void RegisterPhysics() {
    RegisterTypes<BoxCollider, CapsuleCollider, CharacterController, Joint, MeshCollider,
                  PhysicMaterial, RigidBody, SphereCollider, Wheel>();
}

static void RegisterSound() {
    RegisterTypes<SoundListener, SoundSource>();
    RegisterAssets(SoundClip::StaticType(), &SoundClip::Load);
}

void RegisterClasses() {
    static const bool registered = [] {
        RegisterTypes<ClipPlayer, Persistent>();
        RegisterUi();
        RegisterFigures();
        RegisterPhysics();
        RegisterSound();
        RegisterDrawing();
        return true;
    }();
    (void)registered;
}

} // namespace engine
