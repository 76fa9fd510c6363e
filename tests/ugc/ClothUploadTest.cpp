// What is for sale has a price that the server allows, and something to sell.
#include "tests/ui/UiRoots.h"
#include "ugc/cloth/ClothUploadTempleData.h"
#include "ugc/cloth/UICreateClothController.h"
#include "ugc/cloth/UICreateClothDataModel.h"
#include "ugc/create/ElementReplies.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumGameModel.h"

class ClothUploadTest : public UiRoots {};

TEST_F(ClothUploadTest, OnlySensibleOffersPass) {
    // The limits below are kept in this model, so it has to be registered before they are set.
    brask::uikit::Emvc::Inst()->ModelMgr()->RegisterModel(EnumGameModel::UICreateClothDataModel,
                                                          Create<UICreateClothDataModel>());
    auto limit = UICreateClothDataModel::Get()->PriceLimit = Create<UGCSettingPrice>();
    limit->jb_min = 10;
    limit->jb_max = 100;
    // It is made directly and not registered, since the check is called without any page.
    auto controller = Create<UICreateClothController>();
    struct Case {
        int isForSale, coins, diamonds, copies;
        bool passes;
    };
    // The first row is a good offer, and the refused ones spoil its price or its copies. With
    // limits of 10 and 100, 101 is just too much, while 0 and -50 are too little. In the last row
    // both price and copies are wrong, and it still passes because nothing is offered.
    for (const auto& [isForSale, coins, diamonds, copies, passes] :
         std::vector<Case>{{1, 50, 0, 1, true},
                           {1, -50, 0, 1, false},
                           {1, 0, 0, 1, false},
                           {1, 101, 0, 1, false},
                           {1, 0, 5, 1, false}, // clothes aren't sold for diamonds
                           {1, 50, 0, 0, false},
                           {1, 50, 0, -1, false},
                           {0, -50, 0, -1, true}}) { // not for sale: the price doesn't matter
        // Each case gets new data, so nothing is left over from the one before.
        auto data = Create<ClothUploadTempleData>();
        data->is_cell = isForSale;
        data->element_jb = coins;
        data->element_zs = diamonds;
        data->sell_num = copies;
        EXPECT_EQ(controller->CheckUpload(data), passes) << coins << " " << copies;
    }
}
