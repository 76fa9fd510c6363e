// HintBillboard: asks the user to confirm something. The answer is true for yes.
//
//   HintBillboard::Show("提示", "是否删除此作品", {this, &DraftCell::OnAnswer});
#pragma once

#include "core/util/Latest.h"
#include "core/util/NodeOf.h"
#include "ui/widgets/AddGroupBase.h"

namespace engine {
class Button;
class Label;
} // namespace engine

class HintBillboard final : public AnimatorEditor::AddGroupBase {
    DESCRIBED(HintBillboard)

    // The one dialog that all share: a new question takes the place of one that is still open, whose answer is no.
    // Texts are translated. `alpha` is how dark the screen behind gets at least.
    static void Show(const std::string& titile, const std::string& content,
                     const Callback<bool>& action, bool isshow = true, float alpha = 0.2f,
                     Colour planColor = Colour::White, Colour BgColor = Colour::Clear,
                     const std::string& sureText = "SURE", const std::string& cancelText = "CANCEL",
                     bool isCanvas = true, int sortIndex = 81);
    // A dialog of its own for each call, which ends with the answer.
    static Ref<Node> Show_N(const std::string& titile, const std::string& content,
                            const Callback<bool>& action, bool isshow = true, float alpha = 0.2f,
                            Colour planColor = Colour::White, Colour BgColor = Colour::Clear,
                            const std::string& sureText = "SURE",
                            const std::string& cancelText = "CANCEL");
    // The one of another parent.
    static void Show(const std::string& titile, const std::string& content,
                     const Callback<bool>& action, const NodeOf& parent, bool isshow = true,
                     float alpha = 0.2f, Colour planColor = Colour::White,
                     Colour BgColor = Colour::Clear, const std::string& sureText = "SURE",
                     const std::string& cancelText = "CANCEL");
    template <class T, class... More> // without it a parent's pointer would count as `isshow`
    static void Show(const std::string& titile, const std::string& content,
                     const Callback<bool>& action, T* parent, const More&... more) {
        Show(titile, content, action, NodeOf(parent), more...);
    }

    // Whoever asked doesn't want an answer any more. Returns whether the question was still open: another may have
    // taken its place.
    static bool TakeBack(const Callback<bool>& action);
    static void TakeBack(); // for any question, once the user is elsewhere

    void Created() override;
    void OnSure();
    void OnCancel();

private:
    struct Question {
        const std::string &titile, &content, &sureText, &cancelText;
        const Callback<bool>& action;
        bool isshow;
        float alpha;
        Colour planColor;
    };
    static Ref<HintBillboard> Make(const Ref<Node>& parent, const std::string& name);
    static Ref<HintBillboard> FindOrMake(const Ref<Node>& parent);
    static Ref<HintBillboard> Shared();
    void Ask(const Question& question);
    void Close();

    Ref<engine::Label> titile;
    Ref<engine::Button> SureButton;
    Ref<engine::Button> CancelButton;
    Callback<bool> OkOrFalse;
    Ref<engine::Label> contentText;
    Latest question_{this};
    bool isShared_ = true;
};
