// BaseResponse: how every answer of the API begins; its records derive from it.
#pragma once

namespace VantaClient {

class BaseResponse : public Record {
    DESCRIBED(BaseResponse)

    int t = 0;    // server time in seconds
    int code = 0; // 0: it worked
    Text message;
};

} // namespace VantaClient
