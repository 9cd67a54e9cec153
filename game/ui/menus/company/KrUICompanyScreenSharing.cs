/*
 * Lays out one card with two buttons, one that takes a picture and one that logs in to Facebook or
 * out of it. InitScreen builds the controls and stores the ones that change later; FillScreen then
 * writes what depends on the account, so it relies on InitScreen having run. SignInOrOut ends in
 * RefreshScreen once the service has answered, so that label and text follow the new state.
 */
using Kr.Localization;
using Kr.UI;
using static Kr.UI.KrUIScreen;

[assembly: MenuScreen<KrUICompanyMenu, KrUICompanyScreenSharing>(ScreenType.ContactFacebook, above: ScreenType.ContactSelection)]

namespace Kr.UI;

/// <summary>Where the player's pictures are kept, how to take one, and the account of the network that they are posted to.</summary>
public sealed class KrUICompanyScreenSharing : KrUIScreen
{
    private const float ButtonWidth = 420;

    private PageFrame frame = null!;
    private Text info = null!;
    private KrUIButton account = null!;

    public override void InitScreen()
    {
        frame = PageFrame.BesideRooms(this, KrText.sharing_title);
        Area card = frame.Place with { Height = 420 };
        Kit kit = frame.Kit.Card(card, "Pictures");
        Area inside = card.Inset(36, 32);
        Area foot = inside.CutBottom(Kit.ButtonHeight, 20);
        NavigationStartElement = kit.Button(
            foot with { Width = ButtonWidth }, KrText.sharing_take, TakePicture, Rank.Main, "x50_Icons_Camera");
        account = kit.Button(foot with { X = foot.X + ButtonWidth + 20, Width = ButtonWidth }, KrText.button_login, SignInOrOut);
        kit.Icon("x50_Icons_Camera", inside.X + 60, inside.Y + 60, 112, Palette.Yellow);
        // Moves the text below the camera icon: its centre is 60 down and it is 112 high, so it
        // ends at 116, and cutting 140 leaves 24 between them.
        inside.CutTop(140);
        info = kit.Paragraph(inside, "", Lettering.Body, Palette.SoftText);
    }

    public override void FillScreen()
    {
        frame.ShowKeys(("A", KrText.sharing_take));
        bool isPosted = KrAdministration.FacebookEnabled;
        info.Content = (isPosted ? KrText.sharing_postedInfo : KrText.sharing_info).Translate(KrFacebookUtils.PicturesFolder);
        // The button is hidden where Facebook is turned off, and the text above changes with it;
        // both texts are given the pictures' folder.
        account.SetActive(isPosted);
        account.textLabel!.SetLocaKey(KrFacebookUtils.IsConnected ? KrText.message_logoutButton : KrText.button_login);
    }

    private void SignInOrOut()
    {
        if (KrFacebookUtils.IsConnected) KrFacebookUtils.LogOut(() => RefreshScreen(immediate: true));
        else KrFacebookUtils.ShowLoginDialog(_ => RefreshScreen(immediate: true));
    }

    /// <summary>The picture shows the world, not the menu.</summary>
    private void TakePicture()
    {
        CloseMenu(enableHUD: true);
        // Started on KrUIManager and not on this screen, which has just been closed.
        KrUIManager.Instance.StartRoutine(KrUIManager.Instance.hudController.ShareScreenshot());
    }
}
