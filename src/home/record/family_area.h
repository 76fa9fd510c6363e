// family_area: the places that the user's home can have, each 9 by 9 and 6 high, and which are open.
// Not in use yet: canunlock.
#pragma once

namespace Mox_SceneHome {

class family_area final : public Record {
    DESCRIBED(family_area)

    class area_list_data final : public Record {
        DESCRIBED(area_list_data)
        Text area_id, area_name, area_desc;
        Text area_star; // takes more stars than this
        Text area_jb, area_zs;
        Text area_pos; // of its middle, on its floor: "9,0,-9"

        int Id() const { return engine::ToInt(area_id); }
        Vector3 getareapos() const { return Vector3::Parse(area_pos).value_or(Vector3()); }
        int Floor() const; // from 1 on
    };
    using Area = Shared<area_list_data>;

    List<int> area_open;
    int area_star = 0; // the user's
    List<Area> area_list;

    bool IsUnlock(int areaid) const { return area_open.Contains(areaid); }
    bool canunlock(int floor) const;
    int Floors() const;
    Area Find(int areaid) const; // none when there is none
    Area FindAt(Vector3 place) const;
};

} // namespace Mox_SceneHome
