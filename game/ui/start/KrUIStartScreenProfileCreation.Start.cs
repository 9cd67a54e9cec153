/*
 * Takes the finished choices from the screen into the active profile and starts the game.
 * OnStartButton may ask first, StartGame writes the profile and sees to the login, and
 * StartWithCloud lets KrGameServices look for a company in the same place. That look ends in
 * Start, which loads the game scene, or in AskForPlace, which lets the player decide.
 */
using Kr.Localization;
using Kr.Persistence;

namespace Kr.UI;

// The last step: only here the choices reach the company.
public sealed partial class KrUIStartScreenProfileCreation
{
    private void OnStartButton()
    {
        KrProfile profile = KrProfileManager.ActiveProfile;
        // Asks only when cloud saves are being switched off for an existing company that had them
        // on.
        if (profile.newProfile || !profile.useCloudSync || useCloudSync) StartGame();
        else
            KrUIWindowController.ShowConfirmWindow(KrText.message_cloudSyncDisabledHeader, KrText.message_cloudSyncDisabledText,
                StartGame, null, KrText.startScreen_buttonStart.Translate(), KrText.cancel.Translate());
    }

    private void StartGame()
    {
        // Read again here and not handed over, because StartAt changes the active slot before it
        // calls this.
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

    private void StartWithCloud() => KrGameServices.LookBeforeStart(Start, AskForPlace);

    private static void Start()
    {
        // The save is requested before the scene begins to load, and only for a new company.
        if (KrProfileManager.ActiveProfile.newProfile) KrAdministration.Instance.RequestCloudSave();
        KrAdministration.Instance.LoadGameSceneAsync();
    }

    /// <summary>The cloud has a company in this place that is not on this computer. Nothing that was chosen here is lost.</summary>
    /// <param name="stranger">The company in the cloud.</param>
    /// <param name="free">Another place, where a new one can begin without a question.</param>
    private void AskForPlace(CloudCompany stranger, KrProfileSlot free)
    {
        // Only a new company can move to another place, and only if there is a free one. Otherwise
        // confirming starts it here through StartBeside.
        bool canMove = KrProfileManager.ActiveProfile.newProfile && free != KrProfileSlot.Undefined;
        string company = stranger.Package is null ? "?" : stranger.Describe();
        string text = stranger.IsOfLaterGame ? KrText.startScreen_laterGameText.Translate()
            : canMove ? KrText.cloud_takenText.Translate() : KrText.cloud_elsewhere.Translate(company);
        var question = new KrUIConfirmWindow.KrUIConfirmWindowData(KrText.cloud_takenHeader.Translate(), text,
            canMove ? () => StartAt(free) : () => StartBeside(stranger), null,
            canMove ? KrText.cloud_foundElsewhere.Translate((int)free) : KrText.startScreen_buttonStart.Translate(),
            KrText.cancel.Translate());
        // Synchronising is offered only if there is a package to describe; without one the company
        // is just "?".
        if (stranger.Package is not null) question.choices = [new(KrText.message_syncButton.Translate(), company, StartMenu.Synchronise)];
        KrUIWindowController.ShowConfirmWindow(question);
    }

    /// <summary>
    /// The slot has to change first, as StartGame writes the choices to whichever profile is
    /// active. It then goes through the login and the look into the cloud once more, now for the
    /// new place.
    /// </summary>
    private void StartAt(KrProfileSlot place)
    {
        KrProfileManager.SetActiveSlot(place);
        StartGame();
    }

    /// <summary>
    /// Accepts the cloud's company and goes straight to Start, without another LookBeforeStart.
    /// </summary>
    private static void StartBeside(CloudCompany stranger)
    {
        KrGameServices.Accept(stranger);
        Start();
    }

    /// <summary>The company's cloud saves stay on, for the next time that the player is signed in.</summary>
    private static void OfferStartWithoutCloud() =>
        KrUIWindowController.ShowConfirmWindow(KrText.header_LoginFailed, KrText.message_cloudSyncLoginFailedText, Start, null,
            KrText.startScreen_buttonStart.Translate(), KrText.cancel.Translate());
}
