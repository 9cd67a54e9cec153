/*
 * Handles signing in and out of the game services and fetching saved games, with an overlay that
 * blocks the screen meanwhile. A successful sign-in starts a synchronisation unless one has
 * already finished. The events of the synchronisation switch the overlay, and a guard routine
 * lifts it after LongestBlock seconds if no end is reported. A finished synchronisation refreshes
 * the screen if it is open.
 */
using System.Collections;
using Kr.Localization;

namespace Kr.UI;

// Signing in to the game services, and fetching the saved games that lie there.
public sealed partial class KrUIStartScreenProfileSelection
{
    /// <summary>A synchronisation that never reports its end must not block the companies for longer.</summary>
    private const float LongestBlock = 5;

    private bool loginWithGameServices;
    private Routine? guard;

    private void BuildBlocker()
    {
        Image shade = Object.AddChild<Image>("Blocker");
        shade.UiRect.Stretch();
        shade.Color = Palette.Dimmed;
        Kit page = Kit.On(shade.Object);
        KrLoadingCircleAnimation.Create(page, 960, 500, 56).StartAnimation();
        page.Label(new(360, 590, 1200, 48), KrText.message_syncProfileStatus, Lettering.Strong, Palette.Text, TextAlign.Center);
        blockerOverlay = shade.Object;
        // Built hidden; OnCloudSyncAllActive shows it.
        blockerOverlay.SetActive(false);
    }

    private void ShowSignIn()
    {
        syncButton.SetActive(KrGameServices.Authenticated);
        signInName.Tell(new(KrText.googlePlayGames), new(KrGameServices.Authenticated ? KrText.message_logoutButton : KrText.button_login));
        // The icon can be missing, so it is checked before it is coloured.
        if (signInButton.imgIcon)
            signInButton.imgIcon.Color = KrGameServices.Authenticated ? KrUIHelper.COLOR_GREEN : KrUIHelper.COLOR_WHITE;
    }

    private void Synchronise()
    {
        if (KrAdministration.GamesComBuild) LoadGamescomProfiles();
        else KrGameServices.SyncAllSavegames();
    }

    private void Authenticate()
    {
        // The same button serves both ways: signed in, it asks about signing out, and cancelling
        // only refreshes the display.
        if (KrGameServices.Authenticated)
        {
            KrUIWindowController.ShowConfirmWindow(KrText.googlePlayGames, KrText.message_logoutText, SignOut, ShowSignIn,
                KrText.message_logoutButton.Translate(), KrText.cancel.Translate());
            return;
        }
        // Set to true only by OnSignedIn, so a failed attempt leaves it false.
        loginWithGameServices = false;
        KrGameServices.Authenticate(OnSignedIn,
            static () => KrUIWindowController.ShowMessageWindow(KrText.message_loginFailedGameServices, 2));
    }

    private void SignOut()
    {
        KrGameServices.SignOut();
        loginWithGameServices = false;
        ShowSignIn();
    }

    private void OnSignedIn()
    {
        loginWithGameServices = true;
        ShowSignIn();
        // The flag is set when a synchronisation finishes, so until then a new sign-in starts one
        // again.
        if (!KrAdministration.DidAutoSyncProfiles) KrGameServices.SyncAllSavegames();
    }

    private void OnCloudSyncAllActive(KrCloudSyncAllActiveArgs args)
    {
        blockerOverlay.SetActive(args.inProgress);
        // Stops the old guard first, so that a new start gets its full 5 seconds and a regular end
        // leaves no guard behind to fire later.
        guard?.Stop();
        guard = args.inProgress ? KrUIManager.Instance.StartRoutine(EndBlock()) : null;
    }

    private static IEnumerator EndBlock()
    {
        yield return Wait.RealSeconds(LongestBlock);
        // Reports the end in place of the missing one. It lifts the overlay but does not stop the
        // synchronisation itself.
        KrEvents.CloudSyncAllActive.Fire(null, new(false));
    }

    private void OnCloudSyncFinished(KrCloudSyncFinishedArgs args)
    {
        // Lifts the overlay before the refresh, without waiting for the guard.
        KrEvents.CloudSyncAllActive.Fire(null, new(false));
        KrAdministration.DidAutoSyncProfiles = true;
        if (IsOpen) RefreshImmediate();
    }
}
