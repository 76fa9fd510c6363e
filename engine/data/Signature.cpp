/*
 * Makes Ed25519 key pairs, signs bytes and checks signatures through OpenSSL. FromSecret derives
 * the open half from the secret one, Sign reads the secret half alone, and IsSigned needs just the
 * open half. Signing and checking name no digest, since Ed25519 hashes by itself, and take all
 * bytes in one call. Key and Work free the OpenSSL objects that each call makes anew.
 */
#include "engine/data/Signature.h"

#include "engine/data/Cipher.h"

#include <openssl/evp.h>

#include <memory>

namespace engine {

using Key = std::unique_ptr<EVP_PKEY, decltype([](EVP_PKEY* key) { EVP_PKEY_free(key); })>;
using Work = std::unique_ptr<EVP_MD_CTX, decltype([](EVP_MD_CTX* work) { EVP_MD_CTX_free(work); })>;

static const unsigned char* Bytes(std::string_view text) {
    return reinterpret_cast<const unsigned char*>(text.data());
}

// The result is opened unchecked, which relies on RandomBytes giving the 32 bytes asked for.
SigningKey SigningKey::New() { return *FromSecret(RandomBytes(32)); }

Result<SigningKey> SigningKey::FromSecret(std::string_view secret) {
    Key key(EVP_PKEY_new_raw_private_key(EVP_PKEY_ED25519, nullptr, Bytes(secret), secret.size()));
    std::string open(32, '\0');
    std::size_t size = open.size();
    // OpenSSL gives no key for a secret of another length, so a wrong length shows here.
    if (!key || !EVP_PKEY_get_raw_public_key(key.get(),
                                             reinterpret_cast<unsigned char*>(open.data()), &size))
        return Failure("a signing key has 32 bytes");
    return SigningKey{std::string(secret), open};
}

std::string Sign(std::string_view bytes, const SigningKey& key) {
    Key secret(EVP_PKEY_new_raw_private_key(EVP_PKEY_ED25519, nullptr, Bytes(key.secret),
                                            key.secret.size()));
    Work work(EVP_MD_CTX_new());
    std::string signature(64, '\0');
    std::size_t size = signature.size();
    if (!secret || !EVP_DigestSignInit(work.get(), nullptr, nullptr, nullptr, secret.get()) ||
        !EVP_DigestSign(work.get(), reinterpret_cast<unsigned char*>(signature.data()), &size,
                        Bytes(bytes), bytes.size()))
        throw Error("can't sign with this key");
    return signature;
}

bool IsSigned(std::string_view bytes, std::string_view signature, std::string_view openKey) {
    Key open(
        EVP_PKEY_new_raw_public_key(EVP_PKEY_ED25519, nullptr, Bytes(openKey), openKey.size()));
    Work work(EVP_MD_CTX_new());
    // OpenSSL can return negative numbers for errors, which would count as true, so only 1 passes.
    // A key or signature of the wrong length gives false, not an exception.
    return open && EVP_DigestVerifyInit(work.get(), nullptr, nullptr, nullptr, open.get()) == 1 &&
           EVP_DigestVerify(work.get(), Bytes(signature), signature.size(), Bytes(bytes),
                            bytes.size()) == 1;
}

} // namespace engine
