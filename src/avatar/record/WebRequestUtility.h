// WebRequestUtility: asks the API for looks, and for what they are made of. What it says is in ElementModule
// when the callbacks run.
#pragma once

#include "avatar/record/MouldReplies.h"
#include "config/account/Gender.h"
#include "net/http/WebManager.h"

namespace VantaClient {

class WebRequestUtility {
public:
    using Error = Callback<Json>;

    // -- The user's looks --------------------------------------------------------------------------------
    struct Mould {
        std::string mould_id; // "" makes a new one
        std::string mould_name;
        int mould_gender = Gender::Woman;
        std::string mould_icon, mould_face, mould_body, mould_wear;
        std::string element_ids;  // with commas
        std::string source = "1"; // "2": a suit, which isn't put on
    };
    static void UserMouldSave(const Mould& mould, const Callback<>& completeCb,
                              const Error& errorcb = {});
    // Saves what `change` makes of the look that is worn by then, as ElementModule has it: the rest may have been chosen
    // on another phone.
    static void UserMouldChange(const std::function<Mould()>& change, const Callback<>& completeCb,
                                const Error& errorcb = {});
    // Then the user wears it. `gender` is what its card says; Gender::Both when there is none.
    static void UserMouldUse(const std::string& mould_id, int gender, const Callback<>& completeCb,
                             const Error& errorcb = {});
    static void UserMouldDelete(const std::string& mould_id, const Callback<>& completeCb);
    static void UserMouldSuitCustomDelete(const std::string& mould_id,
                                          const Callback<>& completeCb);
    // Only its clothes are kept. What the client brings along is there at once.
    static void UserMouldData(const std::string& mould_id,
                              const Callback<Shared<UserMouldCustomData>>& completeCb,
                              const Error& errorcb = {}, Asking how = Asking::Quiet);
    // What the user wears, also by a choice on another phone. Avatars of theirs are made so from then on.
    static void UserMouldCurrentData(const Callback<std::string>& completeCb,
                                     const Error& errorcb = {});
    static void UserMouldUser(const Callback<>& completeCb, const Error& errorcb = {});
    static void UserMouldSuitCustom(const Callback<>& completeCb, const Error& errorcb = {});
    static void UploadMould(
        const std::string& name, const std::string& imageData,
        const Callback<std::string, std::string>& completeCb, // name and address
        const Error& errorcb);

    // -- The catalogue ----------------------------------------------------------------------------------
    struct ElementQuestion {
        int page = 1;
        std::string type_id, type_sub_id, type_third_id;
        int pageSize = 10;
        std::string search_content;
        int gender = Gender::Both;
        bool isCreate = false; // for a new user
    };
    static void UserMouldElementList(const ElementQuestion& question, const Callback<>& completeCb,
                                     const Error& errorcb = {});
    static void UserMouldElementTypes(const Callback<>& completeCb, int gender = Gender::Both,
                                      const Error& errorcb = {});
    static void UserMouldSystem(int gender, const Callback<>& completeCb,
                                const Error& errorcb = {});
    static void UserMouldFace(const std::string& face_type_id, const Callback<>& completeCb,
                              int gender = Gender::Both, const Error& errorcb = {});
    static void MouldElementClick(const std::string& element_id); // a new piece was seen
    static void ActionList(const std::string& action_type_id,
                           const Callback<Shared<m_action_list>>& completeCb,
                           const Error& errorcb = {});
};

} // namespace VantaClient
