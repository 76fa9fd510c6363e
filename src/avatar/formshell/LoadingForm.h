// LoadingForm: turns while something takes its time. Whoever opened it closes it.
//
//   UIExtension::OpenLoading(LoadingStyle::Normal);
#pragma once

#include "avatar/formshell/UGuiForm.h"

namespace VantaClient {

ENUM(LoadingStyle, Normal) // the place among its pictures

class LoadingForm final : public UGuiForm {
    DESCRIBED(LoadingForm)

    void OnOpen(const Any& style) override;

protected:
    void PerFrame() override;

private:
    List<Ref<Node>> Styles;
    Ref<Node> curStyle;
};

} // namespace VantaClient
