/*
 * Makes a P-256 key and a certificate signed with that same key, for a test server on the local
 * machine. A client accepts it only when told to trust it, which the written PEM file is for.
 */
#pragma once

#include <cstdint>
#include <cstdio>
#include <memory>
#include <string>

#include <openssl/ec.h>
#include <openssl/pem.h>
#include <openssl/x509.h>

/// A certificate for 127.0.0.1 that nobody but its owner has signed.
struct SelfSigned {
    EVP_PKEY* const key = EVP_EC_gen("P-256");
    X509* const certificate = X509_new();

    SelfSigned() {
        // Valid from a minute ago until an hour from now.
        X509_gmtime_adj(X509_getm_notBefore(certificate), -60);
        X509_gmtime_adj(X509_getm_notAfter(certificate), 3600);
        X509_NAME* name = X509_get_subject_name(certificate);
        X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const uint8_t*>("127.0.0.1"), -1, -1, 0);
        // Issuer and subject are the same, which makes it self-signed. The signature covers the
        // fields, so signing comes last.
        X509_set_issuer_name(certificate, name);
        X509_set_pubkey(certificate, key);
        X509_sign(certificate, key, EVP_sha256());
    }
    // A copy would free the same key and certificate twice.
    SelfSigned(const SelfSigned&) = delete;

    /// As a file of trusted certificates.
    void writeTo(const std::string& file) const {
        const std::unique_ptr<FILE, int (*)(FILE*)> stream(fopen(file.c_str(), "w"), fclose);
        PEM_write_X509(stream.get(), certificate);
    }

    ~SelfSigned() {
        X509_free(certificate);
        EVP_PKEY_free(key);
    }
};
