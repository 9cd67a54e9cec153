using Kr.Localization;

namespace Kr.UI;

/// <summary>One way to reach those who help: a mail, or a page of the web.</summary>
public sealed class KrUICardSupport : KrBehaviour
{
    public enum SupportType { Mail, Web }

    private SupportType type;
    private string address = "";

    public KrUIButton Button { get; private set; } = null!;

    /// <param name="address">Without "mailto:".</param>
    public static KrUICardSupport Build(Kit page, Area place, SupportType type, KrText name, KrText text, string icon, string address)
    {
        Image plate = page.Plate(place, Palette.Ground, name: type.ToString());
        Kit kit = page.In(plate, place);
        KrUICardSupport card = plate.Object.Add<KrUICardSupport>();
        card.type = type;
        card.address = address;
        card.Button = kit.Pressable<KrUIButton>(plate, card.SupportCallback);
        Area inside = place.Inset(28, 28);
        Area sign = inside.CutTop(112, 12);
        KrUIButton main = kit.Button(inside.CutBottom(Kit.ButtonHeight, 16), KrText.support_open, card.SupportCallback);
        CardAction.Join(card.Button, main);
        kit.Icon(icon, sign.X + 52, sign.MiddleY, 104, Palette.Yellow);
        kit.Label(inside.CutTop(46, 4), name, Lettering.Heading, Palette.Text);
        kit.Paragraph<KrUIText>(inside, "", Lettering.Body, Palette.SoftText).SetLocaKey(text);
        return card;
    }

    /// <summary>
    /// With a mail goes an archive of what helps to find the fault: by the game's own account, or else by the player's mail program.
    /// </summary>
    public void SupportCallback()
    {
        if (type == SupportType.Mail && !KrAdministration.ClosedBeta)
        {
            KrBugReporter.SendBugReport(address, TellSent);
            return;
        }
        string wanted = type == SupportType.Mail ? "mailto:" + address : address;
        if (!Desktop.Open(wanted)) ShowAddress();
    }

    private void TellSent(KrBugReporter.MailStatus status, string number)
    {
        if (status == KrBugReporter.MailStatus.Failed) ShowAddress();
        if (status != KrBugReporter.MailStatus.SendSelf) return;
        KrUIWindowController.ShowConfirmWindow(KrText.Generic_Feedback.Translate(), KrText.FeedbackThanksTan.Translate(number), null);
    }

    private void ShowAddress() => KrUIWindowController.ShowConfirmWindow(KrText.support_notOpened.Translate(), address, null);
}
