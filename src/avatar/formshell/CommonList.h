// CommonList: a strip of cells, one for each record. Its layout makes the content as wide as they are.
//
//   ImageList->RenderAction = {this, &ImageCardForm::ShowCard};
//   ImageList->Init(cards);
#pragma once

#include "ui/older/BaseListPanel.h"

namespace VantaClient {

class CommonList final : public BaseListPanel {
    DESCRIBED(CommonList)

    void Refresh(); // shows the same records anew, in the cells that are still there
};

} // namespace VantaClient
