/*
 * Builds up to two cards: one to write a mail, if an address is set, and one that tells where the
 * game keeps its files. HasMail steers both the layout in InitScreen and the keys and text in
 * FillScreen, so the two agree as long as the setting stays the same.
 */
using Kr.Localization;
using Kr.UI;
using static Kr.UI.KrUIScreen;

[assembly: MenuScreen<KrUICompanyMenu, KrUICompanyScreenSupport>(ScreenType.ContactSupport, above: ScreenType.ContactSelection)]

namespace Kr.UI;

/// <summary>How the player can ask for help.</summary>
public sealed class KrUICompanyScreenSupport : KrUIScreen
{
    private const float CardHeight = 440;

    /// <summary>From the services' settings. Without one nobody is asked to write.</summary>
    private static string MailAddress => ServiceSettings.Get("mail", "feedback");

    private PageFrame frame = null!;
    private Text files = null!;

    internal static bool HasMail => MailAddress.Length > 0;

    public override void InitScreen()
    {
        frame = PageFrame.BesideRooms(this, KrText.support_title);
        Area note = frame.Place with { Height = CardHeight };
        if (HasMail)
        {
            // A third of the width, less two gaps of 24. From 1248 the mail card gets 400 and the
            // files keep 824; without mail nothing is cut and the files have the whole width.
            Area place = note.CutLeft((note.Width - 48) / 3, 24);
            KrUICardSupport mail = KrUICardSupport.Build(frame.Kit, place, KrUICardSupport.SupportType.Mail,
                KrText.support_mail, KrText.support_mailInfo, "x34_Icons_Mail", MailAddress);
            NavigationStartElement = mail.Button;
        }
        Kit card = frame.Kit.Card(note, "Files");
        Area inside = note.Inset(28, 28);
        card.Label(inside.CutTop(46, 12), KrText.support_files, Lettering.Heading, Palette.Text);
        files = card.Paragraph(inside, "", Lettering.Body, Palette.SoftText);
    }

    public override void FillScreen()
    {
        if (HasMail) frame.ShowKeys(("A", KrText.support_open));
        else frame.ShowKeys();
        files.Content = (HasMail ? KrText.support_filesForMail : KrText.support_filesInfo).Translate(Folders.Persistent);
    }
}
