// RTCBuildProProxy: what the model builder asks the server for: ready-made models, and the kinds and styles under which
// models are published. Each is asked for until it is there.
#pragma once

class ElementModelTypeAndStyle;
class UntilThere;

class BaseModelMessage final : public Record {
    DESCRIBED(BaseModelMessage)
    Text model_id, model_name, model_icon;
    Text model_prefab; // the name of its bundle
    Text model_mapping, model_mapping_json;
};

class RTCBuildProProxy {
public:
    static void GetModelDataList(const Callback<List<Shared<BaseModelMessage>>>& callback);
    // Of the user's own. `callback` hears whether it worked.
    static void ElementMineDelete(const std::string& element_id, const Callback<bool>& callback);
    static void GetModelStyleAndType(UntilThere& asked,
                                     const Callback<Shared<ElementModelTypeAndStyle>>& callback);
};
