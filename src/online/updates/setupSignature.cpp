/*
 * Checks a setup file against the signature file beside it, with the public key of the
 * installation. The key, the signature file and the verification are tried in that order, and the
 * first that fails decides the verdict. A setup file that can't be read, or a failure inside
 * OpenSSL, also ends as altered.
 */
#include "online/updates/setupSignature.h"

#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "platform/files.h"

#include <memory>
#include <openssl/evp.h>
#include <openssl/pem.h>

namespace setupSignature {

namespace {

template <typename Thing, auto release>
using Owned = std::unique_ptr<Thing, decltype([](Thing* thing) { release(thing); })>;
using Key = Owned<EVP_PKEY, EVP_PKEY_free>;

Key readKey() {
    const std::string pem = fileManager::readTextFile(publicKeyFile());
    // The BIO reads straight from pem without copying it, so pem must outlive it.
    const Owned<BIO, BIO_free> text(BIO_new_mem_buf(pem.data(), static_cast<int>(pem.size())));
    Key key(text ? PEM_read_bio_PUBKEY(text.get(), nullptr, nullptr, nullptr) : nullptr);
    // Keys of another type are dropped, and check then reports noKey, just as for a missing or
    // unreadable key.
    if (key && EVP_PKEY_id(key.get()) != EVP_PKEY_ED25519) key.reset();
    return key;
}

const unsigned char* bytesOf(const std::string& text) {
    return reinterpret_cast<const unsigned char*>(text.data());
}

}  // namespace

std::string publicKeyFile() {
    return Defines::installed(R"(supt\auxfiles\updateKey.pem)");
}

Verdict check(const std::string& setupFile) {
    const Key key = readKey();
    if (!key) return Verdict::noKey;
    const auto signature = platform::readFile(signatureOf(setupFile));
    if (!signature) return Verdict::notSigned;
    const auto setup = platform::readFile(setupFile);
    const Owned<EVP_MD_CTX, EVP_MD_CTX_free> context(EVP_MD_CTX_new());
    // Ed25519 takes no separate digest, hence the null arguments, and verifies the whole message
    // in one call. The results are compared with 1 because errors may be negative.
    const bool isGenuine = setup && context &&
                           EVP_DigestVerifyInit(context.get(), nullptr, nullptr, nullptr, key.get()) == 1 &&
                           EVP_DigestVerify(context.get(), bytesOf(*signature), signature->size(),
                                            bytesOf(*setup), setup->size()) == 1;
    return isGenuine ? Verdict::genuine : Verdict::altered;
}

}  // namespace setupSignature
