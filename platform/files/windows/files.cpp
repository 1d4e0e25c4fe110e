#include "platform/files/files.h"

#include "platform/windows/utf16.h"

#include <windows.h>

#include <shellapi.h>
#include <shlobj.h>
#include <softpub.h>
#include <wintrust.h>

#include <filesystem>
#include <system_error>

namespace {
namespace fs = std::filesystem;

/// The shell's calls need COM, on whatever thread they are made.
class ComScope {
public:
    ComScope()
        : entered_(SUCCEEDED(CoInitializeEx(nullptr, COINIT_APARTMENTTHREADED | COINIT_DISABLE_OLE1DDE))) {}
    ~ComScope() {
        if (entered_)
            CoUninitialize();
    }
    ComScope(const ComScope&) = delete;

private:
    bool entered_;
};

void check(HRESULT result) {
    if (FAILED(result))
        throw std::system_error(result, std::system_category());
}

fs::path knownFolder(const KNOWNFOLDERID& id) {
    wchar_t* text = nullptr;
    const HRESULT result = SHGetKnownFolderPath(id, KF_FLAG_CREATE, nullptr, &text);
    const fs::path folder = text ? text : L"";
    CoTaskMemFree(text);
    check(result);
    return folder;
}

/// Wine accepts a signature although it does not know who stands behind it, so the chain is looked at too.
bool endsInTrustedRoot(HANDLE verification) {
    CRYPT_PROVIDER_DATA* data = WTHelperProvDataFromStateData(verification);
    const CRYPT_PROVIDER_SGNR* signer = data ? WTHelperGetProvSignerFromChain(data, 0, FALSE, 0) : nullptr;
    constexpr DWORD untrusted =
        CERT_TRUST_IS_UNTRUSTED_ROOT | CERT_TRUST_IS_PARTIAL_CHAIN | CERT_TRUST_IS_EXPLICIT_DISTRUST;
    return signer && signer->pChainContext && !(signer->pChainContext->TrustStatus.dwErrorStatus & untrusted);
}

std::string reasonFor(LONG status) {
    switch (DWORD(status)) {
    case DWORD(TRUST_E_NOSIGNATURE):
    case DWORD(TRUST_E_SUBJECT_FORM_UNKNOWN):
    case DWORD(TRUST_E_PROVIDER_UNKNOWN):
        return "安装包没有发布者签名";
    case DWORD(TRUST_E_BAD_DIGEST):
        return "安装包在签名后被修改过";
    case DWORD(CERT_E_EXPIRED):
        return "发布者的证书已过期";
    case DWORD(CERT_E_REVOKED):
    case DWORD(TRUST_E_EXPLICIT_DISTRUST):
        return "发布者的证书已被吊销";
    case DWORD(CERT_E_UNTRUSTEDROOT):
    case DWORD(CERT_E_CHAINING):
    case DWORD(TRUST_E_SUBJECT_NOT_TRUSTED):
        return "系统不信任安装包的发布者";
    }
    char code[16];
    std::snprintf(code, sizeof code, "0x%08lX", DWORD(status));
    return std::string("无法验证安装包的签名 (") + code + ")";
}
} // namespace

void openWithSystem(const std::string& path) {
    const ComScope com;
    const std::wstring file = toWide(path);
    SHELLEXECUTEINFOW request{};
    request.cbSize = sizeof request;
    request.fMask = SEE_MASK_NOASYNC | SEE_MASK_FLAG_NO_UI;
    request.lpFile = file.c_str();
    request.nShow = SW_SHOWNORMAL;
    if (!ShellExecuteExW(&request))
        throw std::system_error(int(GetLastError()), std::system_category());
}

void showInFolder(const std::string& path) {
    const ComScope com;
    const std::wstring file = fs::path(toWide(path)).make_preferred().wstring();
    PIDLIST_ABSOLUTE item = nullptr;
    HRESULT result = SHParseDisplayName(file.c_str(), nullptr, &item, 0, nullptr);
    if (SUCCEEDED(result))
        result = SHOpenFolderAndSelectItems(item, 0, nullptr, 0);
    CoTaskMemFree(item);
    check(result);
}

std::string downloadsFolder() { return ToUtf8(knownFolder(FOLDERID_Downloads).c_str()); }

std::string picturesFolder() { return ToUtf8(knownFolder(FOLDERID_Pictures).c_str()); }

std::string applicationSupportFolder(const std::string& name) {
    const fs::path folder = knownFolder(FOLDERID_RoamingAppData) / toWide(name);
    std::error_code ignored;
    fs::create_directories(folder, ignored);
    return ToUtf8(folder.c_str());
}

SignatureCheck checkPublisherSignature(const std::string& path) {
    const std::wstring name = toWide(path);
    WINTRUST_FILE_INFO file{};
    file.cbStruct = sizeof file;
    file.pcwszFilePath = name.c_str();
    WINTRUST_DATA request{};
    request.cbStruct = sizeof request;
    request.dwUIChoice = WTD_UI_NONE;
    request.fdwRevocationChecks = WTD_REVOKE_WHOLECHAIN;
    request.dwUnionChoice = WTD_CHOICE_FILE;
    request.pFile = &file;
    request.dwStateAction = WTD_STATEACTION_VERIFY;
    GUID action = WINTRUST_ACTION_GENERIC_VERIFY_V2;
    const HWND noWindow = HWND(INVALID_HANDLE_VALUE);
    LONG status = WinVerifyTrust(noWindow, &action, &request);
    if (status == ERROR_SUCCESS && !endsInTrustedRoot(request.hWVTStateData))
        status = CERT_E_UNTRUSTEDROOT;
    request.dwStateAction = WTD_STATEACTION_CLOSE;
    WinVerifyTrust(noWindow, &action, &request);
    return status == ERROR_SUCCESS ? SignatureCheck{true, {}} : SignatureCheck{false, reasonFor(status)};
}
