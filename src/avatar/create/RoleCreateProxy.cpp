/*
 * Sends the three requests of character creation: the user's data, the copying of a look and the
 * upload of the head picture. The first two go through SharedCall, which hands the callback one
 * named part of the reply as a record. The upload is a web form with the token and the bytes of
 * the picture. The address it brings back is kept in RoleCreateDataModel and goes along as avatar
 * with a later UserInfoSet().
 */
#include "avatar/create/RoleCreateProxy.h"

#include "avatar/create/RoleCreateDataModel.h"
#include "config/account/MainAccountData.h"
#include "engine/web/WebForm.h"
#include "net/http/SharedCall.h"

DESCRIBE(UserInfoSetData, Record,
         FIELDS(nickname, cnickname, avatar, gender, birth, age, country, province, city, interest,
                mould_id))
DESCRIBE(MouldSystemCopyData, Record, FIELDS(mould_id, mould_gender, mould_icon, mould_status))
DESCRIBE(RoleCreateProxy, brask::uikit::BaseProxy)

void RoleCreateProxy::UserInfoSet(const RoleCreateDataModel& chosen,
                                  const Callback<Shared<UserInfoSetData>>& cb,
                                  const Error& errorcb) {
    SharedCall::Form form{{"nickname", chosen.nick_name}, {"gender", chosen.gender},
                          {"birth", chosen.birth},        {"age", chosen.age},
                          {"interest", chosen.interest},  {"mould_id", chosen.mould_id}};
    // Without a picture the field is left out altogether, instead of sending an empty address.
    if (!chosen.avatar.empty())
        form["avatar"] = chosen.avatar;
    SharedCall::Ask(PROTOCOLS::userInfoSet, form, SharedCall::Read("user_info", cb), errorcb,
                    Asking::Quiet); // the loading view is open
}

void RoleCreateProxy::MouldSystemCopy(const std::string& mould_id,
                                      const Callback<Shared<MouldSystemCopyData>>& cb,
                                      const Error& errorcb) {
    SharedCall::Ask(PROTOCOLS::mouldSystemCopy, {{"mould_id", mould_id}},
                    SharedCall::Read("mould_data", cb), errorcb);
}

void RoleCreateProxy::UploadAvatar(const std::string& name, const std::string& imageData,
                                   const Callback<std::string, std::string>& completeCb,
                                   const Error& errorcb) {
    engine::WebForm form;
    form.Add("token", MainAccountData::Instance()->token)
        .AddFile("image", imageData, name, "image/jpg");
    // The callback holds copies of name and completeCb, since the caller's own may be gone when
    // the reply comes.
    WebManager::GetInstance()->HttpPostRequest_SendByte(
        PROTOCOLS::uploadAvatar, form,
        [=](const Json& reply) { completeCb(name, reply["upload_info"]["image"].AsText()); },
        errorcb);
}
