// Ciphers that saved data and peers still use. None of them keeps a secret today: new things belong
// on an encrypted connection.
#pragma once

#include "engine/base/Errors.h"

#include <string>
#include <string_view>

namespace engine {

// DES in CBC mode with PKCS#7 padding; the key of 8 bytes is the first block too.
Result<std::string> DesEncrypt(std::string_view bytes, std::string_view key);
Result<std::string> DesDecrypt(std::string_view bytes, std::string_view key);

// RSA with PKCS#1 v1.5 padding. Keys in XML: <RSAKeyValue><Modulus>...
Result<std::string> RsaEncrypt(std::string_view bytes, std::string_view publicKey);
Result<std::string> RsaDecrypt(std::string_view bytes, std::string_view privateKey);

// XXTEA over whole texts: their length is part of what is encrypted. The first 16 bytes of the key
// count.
std::string XxteaEncrypt(std::string_view bytes, std::string_view key);
Result<std::string> XxteaDecrypt(std::string_view bytes, std::string_view key);

std::string RandomBytes(int count); // good for keys
std::string NewGuid();              // no other has it: "6f9619ff-8b86-4011-b42d-00c04fc964ff"

Result<std::string> FromHex(std::string_view text); // an odd last digit is left out

} // namespace engine
