// Another person in the room as the user sees them: at the local server, in what they wear.
#include "account/LoginInData.h"
#include "app/Guest.h"
#include "avatar/Classes.h"
#include "avatar/body/CombineSkinMesh.h"
#include "config/AppSettings.h"
#include "config/account/MainAccountData.h"
#include "player/Classes.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "room/Classes.h"
#include "room/RoomData.h"
#include "room/RoomSync.h"
#include "server/WebController.h"
#include "tests/Await.h"
#include "tests/LocalServer.h"
#include "tests/net/NetworkTest.h"

#include <algorithm>

namespace {

class TwoPeopleTest : public NetworkTest {
protected:
    TwoPeopleTest() {
        RegisterRoomClasses();
        RegisterAvatarClasses();
        RegisterPlayerClasses();
        SignIn();
        auto garden = Create<RoomData>();
        garden->room_id = garden->scene_id = "moon-garden";
        RoomSync::GetInstance()->RoomJoin(garden, "moon-garden", MSceneType::NOR, true);
        Await([] { return RoomSync::GetInstance()->IsInRoom(); });
    }

    void SignIn() {
        MainAccountData::Instance() = nullptr;
        AppSettings::Set("gateways", local.Web() + "/config/launch");
        auto data = Create<LoginInData>();
        data->loginType = LoginInData::Device;
        data->token = "somebody";
        bool isIn = false;
        WebController::Instance()->MainLogin(
            [&] { WebController::Instance()->Login([&] { isIn = true; }, data, {}); }, {});
        Await([&] { return isIn; });
        isIn = false;
        network->ConnectServer([&] { isIn = true; });
        Await([&] { return isIn; });
    }

    Ref<Guest> Come(const std::string& name = "Mia") {
        auto guest = Create<Guest>(local.Api(), name);
        guest->DressLike("101");
        guest->Enter("moon-garden");
        return guest;
    }
    static Ref<Ai> Of(const Ref<Guest>& guest) {
        return AiController::GetInstance()->GetAi(guest->id);
    }
    static std::string Wears(const Ref<Guest>& guest) {
        std::string worn;
        auto ai = Of(guest);
        auto clothes =
            ai ? ai->ThisNode().GetBelow<VantaClient::CombineSkinMesh>(Inactive::Include) : nullptr;
        if (clothes)
            for (const auto& [slot, garment] : clothes->EquipClothDic)
                worn += garment ? garment->Name() + " " : "";
        return worn;
    }

    LocalServer local;
};

} // namespace

TEST_F(TwoPeopleTest, ComesWalksAndGoes) {
    auto mia = Come();
    Await([&] { return Of(mia) && !Wears(mia).empty(); });
    std::string before = Wears(mia);

    // Ten positions a second become a smooth walk at her own speed.
    mia->Walk({6, 0, 0});
    std::vector<float> speeds;
    Vector3 last = Of(mia)->ThisNode().Position();
    Await([&] {
        Vector3 now = Of(mia)->ThisNode().Position();
        if (now.x > 1 && now.x < 5)
            speeds.push_back((now - last).Length() / Clock::RealFrameTime());
        last = now;
        return now.x > 5.9f;
    });
    ASSERT_GT(speeds.size(), 20u);
    std::ranges::sort(speeds);
    EXPECT_LT(speeds[speeds.size() * 95 / 100], 2 * speeds[speeds.size() / 2]) << "she jumps";

    mia->DressLike("103");
    Await([&] { return !Wears(mia).empty() && Wears(mia) != before; });

    mia->Leave();
    Await([&] { return !Of(mia); });
}

// Somebody leaves and somebody comes while the user has no link; a third one stays, but walks on.
TEST_F(TwoPeopleTest, IsBackAmongThoseWhoAreThere) {
    auto mia = Come("Mia"), ola = Come("Ola");
    Await([&] { return Of(mia) && Of(ola); });
    const std::string link = "rooms/" + MainAccountData::Instance()->userBase->user_id;
    local.Make(link, "break=1");
    Await([] { return ReconnectController::GetInstance()->InReconnect(); });
    mia->Leave();
    auto noor = Come("Noor");
    ola->Walk({3, 0, 0});
    Await([&] { return noor->isIn && ola->position.x == 3; });
    local.Make(link, "");

    Await([&] { return !Of(mia) && Of(noor) && Of(ola)->ThisNode().Position().x > 2.9f; });
    EXPECT_TRUE(RoomSync::GetInstance()->IsInRoom());
    EXPECT_FALSE(ReconnectController::GetInstance()->InReconnect());
    EXPECT_EQ(AiController::GetInstance()->All().size(), 2u);
    EXPECT_EQ(RoomSync::GetInstance()->rolecount, 3);
}
