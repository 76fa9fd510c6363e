// seeddata: a seed in the user's bag. seedview calls it its own.
#pragma once

class seeddata : public Record {
    DESCRIBED(seeddata)

    Text bag_id;
    int seed_id = 0;
    Text seed_name;
    Text seed_icon;
    Text seed_desc;
};
