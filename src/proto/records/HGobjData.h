// HGobjData: what every interactive object of a scene is: its number, name and template.
#pragma once

class HGobjData : public Record {
    DESCRIBED(HGobjData)

    int id = 1;
    Text name;
    Text prefab; // the path of its template
    Text desc;
    int num = 1;
};
