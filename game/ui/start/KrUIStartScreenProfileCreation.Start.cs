using Kr.Localization;
using Kr.Persistence;

namespace Kr.UI;

// The last step: only here the choices reach the company.
public sealed partial class KrUIStartScreenProfileCreation
{
    private void OnStartButton()
    {
        KrProfile profile = KrProfileManager.ActiveProfile;
        if (profile.newProfile || !profile.useCloudSync || useCloudSync) StartGame();
        else
            KrUIWindowController.ShowConfirmWindow(KrText.message_cloudSyncDisabledHeader, KrText.message_cloudSyncDisabledText,
                StartGame, null, KrText.startScreen_buttonStart.Translate(), KrText.cancel.Translate());
    }

    private void StartGame()
    {
        KrProfile profile = KrProfileManager.ActiveProfile;
        profile.character = currentCharacter;
        profile.companyColor = currentColor;
        profile.profileName = inputCharacterName.Value;
        profile.companyName = inputCompanyName.Value;
        KrGameSettings.InputMode = inputMode;
        KrGameSettings.EconomyDuration = ecoDuration;
        KrGameSettings.TrafficViolations = trafficViolations;
        profile.useCloudSync = useCloudSync;
        if (profile.newProfile)
            KrAnalytics.LogAvatarPictureSelection($"{currentCharacter}_{Array.IndexOf(listColors, currentColor) + 1:00}");
        if (useCloudSync && !KrGameServices.Authenticated)
            KrUIWindowController.ShowConfirmWindow(KrText.header_login, KrText.message_cloudSyncLogin,
                () => KrGameServices.Authenticate(StartWithCloud, OfferStartWithoutCloud), null, KrText.button_login.Translate(),
                KrText.cancel.Translate());
        else StartWithCloud();
    }

    private static void StartWithCloud()
    {
        if (KrProfileManager.ActiveProfile.newProfile) KrAdministration.Instance.RequestCloudSave();
        KrAdministration.Instance.LoadGameSceneAsync();
    }

    private static void OfferStartWithoutCloud() =>
        KrUIWindowController.ShowConfirmWindow(KrText.header_LoginFailed, KrText.message_cloudSyncLoginFailedText, static () =>
        {
            KrProfileManager.ActiveProfile.useCloudSync = false;
            KrAdministration.Instance.LoadGameSceneAsync();
        }, null, KrText.startScreen_buttonStart.Translate(), KrText.cancel.Translate());
}
