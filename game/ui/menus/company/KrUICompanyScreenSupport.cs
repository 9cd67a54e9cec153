using Kr.Localization;
using Kr.UI;
using static Kr.UI.KrUIScreen;

[assembly: MenuScreen<KrUICompanyMenu, KrUICompanyScreenSupport>(ScreenType.ContactSupport, above: ScreenType.ContactSelection)]

namespace Kr.UI;

/// <summary>How the player can ask for help.</summary>
public sealed class KrUICompanyScreenSupport : KrUIScreen
{
    private const float CardHeight = 440;

    /// <summary>Set by whoever publishes the game; without one the card is left out.</summary>
    public static string MailAddress { get; set; } = "support@groundwork.example";

    private PageFrame frame = null!;
    private Text files = null!;

    public override void InitScreen()
    {
        frame = PageFrame.BesideRooms(this, KrText.support_title);
        Area[] columns = frame.Place.Columns(3, 24);
        KrUICardSupport mail = KrUICardSupport.Build(frame.Kit, columns[0] with { Height = CardHeight }, KrUICardSupport.SupportType.Mail,
            KrText.support_mail, KrText.support_mailInfo, "x34_Icons_Mail", MailAddress);
        NavigationStartElement = mail.Button;
        Area note = columns[1] with { Width = columns[1].Width * 2 + 24, Height = CardHeight };
        Kit card = frame.Kit.Card(note, "Files");
        Area inside = note.Inset(28, 28);
        card.Label(inside.CutTop(46, 12), KrText.support_files, Lettering.Heading, Palette.Text);
        files = card.Paragraph(inside, "", Lettering.Body, Palette.SoftText);
    }

    public override void FillScreen()
    {
        frame.ShowKeys(("A", KrText.support_open));
        files.Content = KrText.support_filesInfo.Translate(Folders.Persistent);
    }
}
