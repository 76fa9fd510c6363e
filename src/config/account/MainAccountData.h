// MainAccountData: the account that is signed in, and what is known of the user before that.
//
//   OwnId()
//   MainAccountData::Instance()->userBase->nickname
//   MainAccountData::Instance()->CalculateMoney(-30, 0); // the labels that show money hear of it
//
// Not in use yet: JundgCfg.
#pragma once

#include "config/account/Gender.h"
#include "net/http/BaseResponse.h"

class OnlineTimePVE;
namespace VantaClient {
class UserClothElementData;
}

class MainAccountData final : public Record {
    DESCRIBED(MainAccountData)
    MainAccountData();
    ~MainAccountData() override;

    struct UserBase final : Record {
        DESCRIBED(UserBase)
        Text user_id;
        Text nickname;
        Text cnickname;
        Text avatar; // the address of the head picture
        Text gender; // the number of one, see Gender.h
        Text country, province, city;
        int login_tday = 0, login_cday = 0;
        Text mould_id; // of the stored avatar
        int jb = 0;    // coins
        int zs = 0;    // diamonds
        Text age, birth;
        Text pets_id;  // the pet in use
        Text language; // chosen by the user
        int follow_num = 0;
        int is_today_sign = 0; // 1: signed in today
        int sign_day_num = 0;
        int vip_level = 0;  // 0: none
        int vip_etime = 0;  // its end in server seconds; -1: for ever
        int vip_growth = 0; // points
        int user_level = 0;
        int total_time = 0;

        bool IsVIPEnd(); // the level is 0 from then on
        void UpdataVIPInfo(int level, int etime, int growth);
    };

    // How the user's avatar looks.
    struct _UserMould final : Record {
        DESCRIBED(_UserMould)
        Text mould_face, mould_body;
        Text mould_wear; // "" until the first avatar is made
        int mould_gender = Gender::Woman;
        List<Shared<VantaClient::UserClothElementData>> element_data;
    };

    // Somebody else, as their profile tells.
    struct User_Info final : Record {
        DESCRIBED(User_Info)
        Text user_id, nickname, cnickname, avatar;
        int age = 0, gender = 0;
        Text country, city, province;
        int follow = 0, zan_num = 0, follow_num = 0, fans_num = 0, scene_num = 0, circle_num = 0;
        int zan_num_user = 0, in_black = 0;
    };

    struct ModelSizeData final : VantaClient::BaseResponse {
        DESCRIBED(ModelSizeData)
        Map<std::string, std::string> model_size; // bytes of each bundle, by its path
    };

    // None before the first login.
    static Shared<MainAccountData>& Instance() { return *instance; }
    // Makes the account of a login's reply the instance; the one before stays when it can't be one.
    static Result<void> SignIn(const Json& reply);

    int ServerTime() const; // in seconds
    // With its fraction, by the device's clock where that goes right: for what all see alike.
    double ExactServerTime() const;
    void CalculateMoney(int jb, int zs);      // adds to both and tells everybody
    static std::string MoneyNumShow(int num); // "12,480"
    static std::string MoneyNumShow(const std::string& numStr);
    // Asks for `onlineTime` anew.
    void UserOnlineList(const Callback<>& callback, const Callback<>& refused = {});
    static std::string LocalCode(); // of this installation, the same every time
    // Reads the start file that the app brings along into GameDefine, then calls back.
    static void SetGoogle(const Callback<>& cb);

    // -- The tables by the API, for scripts; see CDNConfig for the client's own ----------------------
    void JundgCfg(const Callback<>& configokcallback);          // when they are there
    void persistentDataGet(const Callback<>& configokcallback); // not from the client's own content
    void LoadModelSize();

    // -- Before the login ----------------------------------------------------------------------------
    // From the launch gateway.
    static inline PerWorld<std::string> table_version;
    static inline PerWorld<std::string> language_version;

    // Sent with the login.
    static inline PerWorld<std::string> code, NickName, Avatar, Gender, Country, Province, City,
        Device, ShareId, Scene;

    // -- Of the login, and changed since -------------------------------------------------------------
    static inline PerWorld<List<Text>> user_guide_newer; // ids of the guide's steps that are done
    static inline PerWorld<List<Text>> blockUser;        // ids of those that the user has blocked
    static inline PerWorld<bool> guide_home; // the guide to decorating a home is still to come

    Text token;
    Text cdn_url; // the content server
    Shared<UserBase> userBase = Create<UserBase>();
    Shared<_UserMould> userMould = Create<_UserMould>();
    Json app_setting, user, user_base, user_pets; // as the server sent them
    bool is_new = false;                          // has no avatar yet
    bool day_first = false;                       // first login of the day
    bool first_pay = false;                       // has paid at least once
    int google_star = 0;                          // whether the app was rated
    Text scene_special_jump = "";
    float party_rand_each_time = 0; // soul match: seconds of one try, and how many
    int party_rand_max_times = 0;
    int servertime = 0; // when the login was answered
    double curtime = 0; // on our own clock then

    Shared<ModelSizeData> modelSize;
    Shared<OnlineTimePVE> onlineTime;
    double onlineListTime = 0; // when that came, on our own clock

private:
    static PerWorld<Shared<MainAccountData>> instance;
};

// The id of the user who is signed in; "" when nobody is.
inline std::string OwnId() {
    auto account = MainAccountData::Instance();
    return account ? std::string(account->userBase->user_id) : "";
}
