/*
 * Enlarges a label's letters, outline and rectangle and shrinks its scale by the same factor.
 * AddModifyText picks the labels and adds the behaviour; its first run then starts a routine that
 * does the work once.
 */
#include "ui/widgets/ModifyTextBlur.h"

#include "engine/controls/InputField.h"
#include "engine/layout/SizeFitter.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"

DESCRIBE(ModifyTextBlur, Behaviour, FIELDS(isinit))

static bool HasOwnSize(const engine::Label& label) {
    const Node& node = label.ThisNode();
    const engine::Rectangle& place = node.Rectangle();
    // One anchor point means the size doesn't come from the parent, so Change may set it.
    return place.AnchorMin() == place.AnchorMax() && label.LeastSize() == 0 &&
           !node.Get<engine::SizeFitter>() && !node.Parent()->Get<engine::LayoutGroup>();
}

void ModifyTextBlur::AddModifyText(const Ref<Node>& obj) {
    for (const auto& label : obj->GetAllBelow<engine::Label>(Inactive::Include)) {
        Node& node = label->ThisNode();
        // The parent is tested before HasOwnSize, which uses it without asking.
        if (node.Tag() != "nochangetext" && node.Parent() &&
            !node.Parent()->Get<engine::InputField>() && HasOwnSize(*label))
            node.GetOrAdd<ModifyTextBlur>();
    }
}

void ModifyTextBlur::FirstRun() {
    if (std::exchange(isinit, true))
        return;
    ModifyText = Get<engine::Label>();
    StartRoutine(IEChange());
}

Routine ModifyTextBlur::IEChange() {
    // Style, outline and size are read after these two frames, so what is set on the label
    // meanwhile is scaled too.
    co_await NextFrame();
    co_await NextFrame();
    Change();
}

void ModifyTextBlur::Change() {
    if (!ModifyText)
        return;
    constexpr float LargestSize = 300;
    engine::TypeStyle style = ModifyText->Style();
    // Rounded down, the factor is either 1 or 2: size 40 gives 7, held to 2; size 200 gives 1.5,
    // so 1.
    float factor = std::clamp(std::floor(LargestSize / style.size), 1.0f, 2.0f);
    style.size *= factor;
    style.lineHeight *= factor;
    ModifyText->SetStyle(style);
    engine::Outline outline = ModifyText->Outline();
    outline.width *= factor;
    ModifyText->SetOutline(outline);
    engine::Rectangle& place = ThisNode().Rectangle();
    // A rectangle of 200 by 50 at scale 1 becomes 400 by 100 at scale 0.5, which covers the same
    // place.
    place.SetSize(place.Size() * factor);
    ThisNode().SetLocalScale(ThisNode().LocalScale() / factor);
}
