#include "engine/Classes.h"

#include "engine/base/Type.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Persistent.h"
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
#include "engine/ui/SizeFitter.h"
#include "engine/ui/Slider.h"
#include "engine/ui/ToggleGroup.h"
#include "engine/ui/Toggle.h"

namespace engine {

static void RegisterUi() {
    RegisterTypes<Backdrop, Badge, Button, Canvas, CanvasGroup, CanvasScaler, ColumnLayout, Dots, DropDown,
                  GridLayout, Icon, InputField, Label, LayoutSize, ListRow, ListView, Mask, Picture,
                  Progress, RowLayout, SafeArea, ScrollView, SizeFitter, Slider, TexturePicture,
                  Toggle, ToggleGroup>();
    RegisterAssets(Texture::StaticType(), &LoadTexture);
    RegisterAssets(Sprite::StaticType(), &LoadSprite);
    RegisterAssets(IconShape::StaticType(), &IconShape::Load);
}

void RegisterClasses() {
    static const bool registered = [] {
        RegisterTypes<Persistent>();
        RegisterUi();
        return true;
    }();
    (void)registered;
}

} // namespace engine
