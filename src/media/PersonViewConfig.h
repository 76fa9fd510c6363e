// PersonViewConfig: what stands behind people on photos, what is put onto these, and the kinds of poses, by the names of
// their categories as users read them.
// Not in use yet: GetPageBg, GetPageAction.
#pragma once

#include "avatar/record/MouldReplies.h"
#include "proto/records/photobgdata.h"

ENUM(photobgtype, space = 1, plane, color, filter, tip, message)

class actiontype final : public Record {
    DESCRIBED(actiontype)

    Text id, action_type_id, action_type_name, action_type_icon, action_type_desc,
        action_type_status;
};

class PersonViewConfig {
public:
    using Pictures = List<Shared<photobgdata>>;
    using Poses = List<Shared<VantaClient::m_action_list::action_list_data>>;

    static void Init(const Json& data); // the designers' tables; without all three nothing changes
    static void OnLanguage();           // the categories have other names now

    static inline Map<std::string, photobgtype> typedic;
    static inline Map<std::string, Pictures> photobgdic;       // what stands behind people
    static inline Map<std::string, Pictures> photoeffectdic;   // what lies over a photo
    static inline Map<std::string, Pictures> savestyledic;     // the same without filters
    static inline Map<std::string, std::string> actiontypedic; // the ids of all kinds of poses
    // The second has those for photos.
    static inline Map<std::string, Shared<actiontype>> actiondic, photoactiondic;

    static Pictures Stickers();

    // Pages count from 1; one that isn't there is empty.
    static Pictures GetPageBg(const Pictures& arry, int page, int pagesize);
    static Poses GetPageAction(const Poses& arry, int page, int pagesize);
};
