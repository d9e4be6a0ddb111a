#include "platform/JniAdControls.h"

#include "engine/java.h"
#include "platform/UIInterop.h"

namespace WhApp {

struct AdKind {
    std::string_view provider;
    std::vector<std::string_view> types;                      // as ad maps spell them
    std::string_view helper;                                  // Java class below "com/wrenhollow/"
    std::string_view prefix = "native";                       // of the helper's methods, as in "nativeLoadAd"
    std::vector<std::string AdsCoreSchema::*> settings = {};  // told to the helper after the unit's and the slot's id
    bool hasSize = false;                                     // width and height come last
    bool tellsLoaded = false;                                 // the helper has an "isLoaded"
};

namespace {

const AdKind Kinds[] = {
    {.provider = "admob",
     .types = {"interstitial"},
     .helper = "admobadhelper/AdmobInterstitialAdHelper",
     .tellsLoaded = true},
    {.provider = "admob",
     .types = {"exitinterstitial"},
     .helper = "admobadhelper/AdmobExitInterstitialAdHelper",
     .tellsLoaded = true},
    {"admob",
     {"adaptive", "adaptivebanner", "adaptiveBanner"},
     "admobadhelper/AdmobAdaptiveBannerAdHelper",
     "native",
     {&AdsCoreSchema::isChildDirected},
     true},
    {"admob", {"banner"}, "admobadhelper/AdmobBannerAdHelper", "native", {&AdsCoreSchema::isChildDirected}, true},
    {"admob", {"native"}, "admobadhelper/AdmobNativeAdHelper", "native", {&AdsCoreSchema::isChildDirected}},
    {"admob",
     {"smartnative", "smartNative"},
     "admobadhelper/AdmobSmartNativeAdHelper",
     "smartNative",
     {&AdsCoreSchema::isSmartNativeWider, &AdsCoreSchema::isSmartNativeNarrow,
      &AdsCoreSchema::smartNativeCustomHeight}},
    {"admob",
     {"medianative", "mediaNative"},
     "admobadhelper/AdmobMediaNativeAdHelper",
     "medianative",
     {&AdsCoreSchema::isChildDirected}},
    {"superawesome", {"banner"}, "superawesome/SuperAwesomeAdHelper"},
    {"superawesome", {"interstitial"}, "superawesome/SuperAwesomeInterstitialAdHelper"},
    {"superawesome", {"exitinterstitial"}, "superawesome/SuperAwesomeExitInterstitialAdHelper"},
    {.provider = "superawesome",
     .types = {"video"},
     .helper = "superawesome/SuperAwesomeVideoAdHelper",
     .tellsLoaded = true},
    {.provider = "superawesome",
     .types = {"exitvideo"},
     .helper = "superawesome/SuperAwesomeExitVideoAdHelper",
     .tellsLoaded = true},
    {"kidoz", {"banner"}, "kidozsdk/KidozBannerAdHelper"},
    {"kidoz", {"panel"}, "kidozsdk/KidozPanelAdHelper"},
    {"kidoz", {"interstitial"}, "kidozsdk/KidozFullScreenAdHelper"},
    {"kidoz", {"exitinterstitial"}, "kidozsdk/KidozExitFullScreenAdHelper"},
};

const AdKind* kindOf(const AdsCoreSchema& unit) {
    for (const AdKind& kind : Kinds)
        if (kind.provider == unit.provider &&
            std::find(kind.types.begin(), kind.types.end(), unit.adType) != kind.types.end())
            return &kind;
    return nullptr;
}

std::string method(const AdKind& kind, std::string_view what) {
    return std::string(kind.prefix).append(what);
}

// All arguments are texts, and each kind has another number of them.
void start(jclass helper, const AdKind& kind, const AdsCoreSchema& unit) {
    std::vector<std::string> texts{unit.adUnitId, unit.adId};
    for (const auto setting : kind.settings) texts.push_back(unit.*setting);
    if (kind.hasSize) texts.insert(texts.end(), {std::to_string(unit.width), std::to_string(unit.height)});

    const java::LocalFrame env;
    if (!env || !helper) return;
    std::string signature = "(";
    std::vector<jvalue> values;
    for (const std::string& text : texts) {
        signature += "Ljava/lang/String;";
        values.push_back({.l = java::fromString(env.get(), text)});
    }
    const jmethodID init = java::findStatic(env.get(), helper, method(kind, "Init"), signature + ")V");
    if (init) env->CallStaticVoidMethodA(helper, init, values.data());
    java::clearException(env.get());
}

}  // namespace

jclass JniAdControls::helper(const AdKind& kind) const {
    const auto found = helpers_.find(kind.helper);
    return found == helpers_.end() ? nullptr : found->second;
}

void JniAdControls::createAd(const AdsCoreSchema& unit) {
    logDetail("WhLog::JniAdControls::createAd for provider " + unit.provider);
    const AdKind* kind = kindOf(unit);
    if (!kind) return;
    std::string& slot = shown_[kind];
    if (slot == unit.adId) return;
    if (!slot.empty()) java::callStatic(helper(*kind), method(*kind, "Dispose"));
    slot = unit.adId;
    start(helper(*kind), *kind, unit);
}

const AdKind* JniAdControls::kindHolding(const AdsCoreSchema& unit) const {
    const auto slot = shown_.find(kindOf(unit));
    return slot != shown_.end() && slot->second == unit.adId ? slot->first : nullptr;
}

void JniAdControls::tell(const AdsCoreSchema& unit, std::string_view what) const {
    if (const AdKind* kind = kindHolding(unit)) java::callStatic(helper(*kind), method(*kind, what));
}

void JniAdControls::disposeAd(const AdsCoreSchema& unit) {
    tell(unit, "Dispose");
    shown_.erase(kindHolding(unit));
}

bool JniAdControls::isLoaded(const AdsCoreSchema& unit) const {
    const AdKind* kind = kindHolding(unit);
    return kind && (!kind->tellsLoaded || java::callStatic<bool>(helper(*kind), "isLoaded"));
}

// --- what the helpers call, on a thread of Java's ---------------------------------------------------

namespace {

void helperStarted(JNIEnv* env, jobject helper, std::string_view name) {
    const auto type = static_cast<jclass>(env->NewGlobalRef(env->GetObjectClass(helper)));
    stage().post([=] { JniAdControls::getInstance()->setHelper(name, type); });
}

void reported(JNIEnv* env, jstring adId, bool (UIInterop::*report)(const std::string&)) {
    stage().post([=, adId = java::toString(env, adId)] { (UIInterop::getInstance()->*report)(adId); });
}

}  // namespace

}  // namespace WhApp

#define AD_HELPER_REPORT(Package, Helper, Report, receiver)                                                           \
    extern "C" JNIEXPORT void Java_com_wrenhollow_##Package##_##Helper##_##Report(JNIEnv* env, jobject, jstring id) { \
        WhApp::reported(env, id, &WhApp::UIInterop::receiver);                                                        \
    }
#define AD_HELPER(Package, Helper)                                                                                     \
    extern "C" JNIEXPORT void Java_com_wrenhollow_##Package##_##Helper##_initJNI(JNIEnv* env, jobject self, jobject) { \
        WhApp::helperStarted(env, self, #Package "/" #Helper);                                                         \
    }                                                                                                                  \
    AD_HELPER_REPORT(Package, Helper, AdLoadedCallback, jniAdLoadedCallback)                                           \
    AD_HELPER_REPORT(Package, Helper, AdErrorCallback, jniAdErrorCallback)                                             \
    AD_HELPER_REPORT(Package, Helper, AdCompleteCallback, jniAdCompleteCallback)                                       \
    AD_HELPER_REPORT(Package, Helper, AdCancelledCallback, jniAdCancelledCallback)

AD_HELPER(admobadhelper, AdmobInterstitialAdHelper)
AD_HELPER(admobadhelper, AdmobExitInterstitialAdHelper)
AD_HELPER(admobadhelper, AdmobAdaptiveBannerAdHelper)
AD_HELPER(admobadhelper, AdmobBannerAdHelper)
AD_HELPER(admobadhelper, AdmobNativeAdHelper)
AD_HELPER(admobadhelper, AdmobSmartNativeAdHelper)
AD_HELPER(admobadhelper, AdmobMediaNativeAdHelper)
AD_HELPER(superawesome, SuperAwesomeAdHelper)
AD_HELPER(superawesome, SuperAwesomeInterstitialAdHelper)
AD_HELPER(superawesome, SuperAwesomeExitInterstitialAdHelper)
AD_HELPER(superawesome, SuperAwesomeVideoAdHelper)
AD_HELPER(superawesome, SuperAwesomeExitVideoAdHelper)
AD_HELPER(kidozsdk, KidozBannerAdHelper)
AD_HELPER(kidozsdk, KidozPanelAdHelper)
AD_HELPER(kidozsdk, KidozFullScreenAdHelper)
AD_HELPER(kidozsdk, KidozExitFullScreenAdHelper)
