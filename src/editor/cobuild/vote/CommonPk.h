// CommonPk: a vote to try out: the cards answer, but nobody counts them, and each kind has an end of its own.
//
//   CommonPk::LoadCommonPk<PKVideo>(PkType::Video, true, {}); // false: closes it
#pragma once

#include "editor/cobuild/vote/PkList.h"

namespace AnimatorEditor {

class CommonPk : public Object {
    DESCRIBED(CommonPk)

    // `opened` hears of it once there is something to choose between.
    template <class Panel>
    static void LoadCommonPk(PkType kind, bool status, const Callback<Ref<CommonPk>>& opened) {
        Load(status ? Create<Panel>() : nullptr, kind, opened);
    }

    virtual void EndEvent() {} // after the last pair

protected:
    static void Ask(const std::string& question, const Callback<bool>& answered);

private:
    static void Load(const Ref<CommonPk>& panel, PkType kind,
                     const Callback<Ref<CommonPk>>& opened);
};

class PKScene final : public CommonPk { // ends with the offer to paint a scene
    DESCRIBED(PKScene)
    void EndEvent() override;
};
class PkCloth : public CommonPk { // ends without an offer
    DESCRIBED(PkCloth)
    void EndEvent() override;
};
class PKVideo final : public PkCloth {
    DESCRIBED(PKVideo)
};

} // namespace AnimatorEditor
