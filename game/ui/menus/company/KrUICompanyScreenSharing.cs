using Kr.Localization;
using Kr.UI;
using static Kr.UI.KrUIScreen;

[assembly: MenuScreen<KrUICompanyMenu, KrUICompanyScreenSharing>(ScreenType.ContactFacebook, above: ScreenType.ContactSelection)]

namespace Kr.UI;

/// <summary>Where the player's pictures are kept, and how to take one.</summary>
public sealed class KrUICompanyScreenSharing : KrUIScreen
{
    private PageFrame frame = null!;
    private Text info = null!;

    public override void InitScreen()
    {
        frame = PageFrame.BesideRooms(this, KrText.sharing_title);
        Area card = frame.Place with { Height = 420 };
        Kit kit = frame.Kit.Card(card, "Pictures");
        Area inside = card.Inset(36, 32);
        NavigationStartElement = kit.Button(
            inside.CutBottom(Kit.ButtonHeight, 20) with { Width = 420 }, KrText.sharing_take, TakePicture, Rank.Main, "x50_Icons_Camera");
        kit.Icon("x50_Icons_Camera", inside.X + 60, inside.Y + 60, 112, Palette.Yellow);
        inside.CutTop(140);
        info = kit.Paragraph(inside, "", Lettering.Body, Palette.SoftText);
    }

    public override void FillScreen()
    {
        frame.ShowKeys(("A", KrText.sharing_take));
        info.Content = KrText.sharing_info.Translate(KrFacebookUtils.PicturesFolder);
    }

    /// <summary>The picture shows the world, not the menu.</summary>
    private void TakePicture()
    {
        CloseMenu(enableHUD: true);
        KrUIManager.Instance.StartRoutine(KrUIManager.Instance.hudController.ShareScreenshot());
    }
}
