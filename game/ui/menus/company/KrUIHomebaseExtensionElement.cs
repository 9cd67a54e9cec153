/*
 * Shows one extension of a home base as a card that can be pressed as a whole or by its button.
 * Build makes the plate and the component and lets Fill lay out the rest; Show then binds an
 * extension and can be called again with another. Both ways of pressing lead to Act, which
 * explains a lock or asks before it sells or builds. The caller's callback runs after a confirmed
 * deal that succeeded, and it is up to the caller to show the card anew.
 */
using Kr.Localization;
using Kr.Mission;

namespace Kr.UI;

/// <summary>One building of a home base: what it does and costs, and the button to build it or to pull it down.</summary>
public sealed class KrUIHomebaseExtensionElement : KrBehaviour
{
    /// <summary>
    /// SmallestText is how far a long description may shrink before its size is held.
    /// </summary>
    private const float PictureHeight = 156, HeadHeight = 52, SmallestText = 18;

    /// <summary>
    /// Null until the first Show; Act and the condition in Fill both allow for that.
    /// </summary>
    private KrHomebaseExtension? extension;
    private Image picture = null!, icon = null!;
    private SceneObject notBuilt = null!;
    private Text title = null!;
    private Text description = null!;
    private KrUIButton main = null!;
    private Action changed = null!, showRank = null!;

    public KrUIButton Button { get; private set; } = null!;

    /// <param name="changed">Called when the player has built or sold something.</param>
    public static KrUIHomebaseExtensionElement Build(Kit page, Area place, Action changed)
    {
        Image plate = page.Plate(place, Palette.Ground, name: "Extension");
        KrUIHomebaseExtensionElement made = plate.Object.Add<KrUIHomebaseExtensionElement>();
        made.changed = changed;
        // Must be set before Fill, which joins this button with the one inside the card.
        made.Button = page.Pressable<KrUIButton>(plate, made.Act);
        made.Fill(page.In(plate, place), place);
        return made;
    }

    private void Fill(Kit kit, Area card)
    {
        Area top = card.CutTop(PictureHeight, 8);
        picture = kit.Picture(null, top, Kit.Corner, focus: new(0.5f, 0.35f));
        // Picture and shade take no pointer, so that a press on them reaches the plate, which is
        // the card's button.
        picture.IsPointerTarget = false;
        Image dimmed = kit.Plate(top, Palette.Dimmed, name: "Not built");
        dimmed.IsPointerTarget = false;
        notBuilt = dimmed.Object;
        // Darkens the lower part of the picture to the colour of the ground, where icon and title
        // stand on it.
        kit.Fade(top.Below(top.MiddleY - 10), Palette.Ground.WithAlpha(0), Palette.Ground);
        Area head = top.CutBottom(HeadHeight).Inset(24, 0);
        icon = kit.Icon((Sprite?)null, head.X + 20, head.MiddleY, 40, Palette.Yellow);
        head.CutLeft(56);
        title = kit.Label(head, "", Lettering.Heading, Palette.Text);
        card = card.Inset(24, 0);
        // Leaves 20 free below the button, which is cut from the bottom next.
        card.Height -= 20;
        main = kit.Button<KrUIButton>(card.CutBottom(Kit.ButtonHeight, 8), "", Act);
        main.Object.Name = "Act";
        // The condition is read when it is called and not here, so it follows the extension that
        // is shown at that time. Show calls showRank last, when the extension and its state are
        // known.
        showRank = CardAction.Join(Button, main, () => extension is not null && !extension.IsBuilt());
        description = kit.Paragraph(card, "", Lettering.Small, Palette.SoftText);
        description.IsAutoSized = true;
        description.MaxSize = Lettering.Small.Size;
        description.MinSize = SmallestText;
    }

    public void Show(KrHomebaseExtension shown)
    {
        extension = shown;
        // Comes before the icon, the title and the description are read from the extension.
        extension.InitUIElements();
        icon.Sprite = extension.mainIcon;
        title.Content = extension.titel;
        picture.Sprite = Pictures.Find(extension.PicturePath);
        // Without a picture the image is made transparent, and the plate shows instead of a white
        // area.
        picture.Color = picture.Sprite is null ? Color.Clear : Color.White;
        notBuilt.SetActive(!extension.IsBuilt());
        int upkeep = KrEconomyManager.Instance.GetExtensionUpkeep(extension);
        bool isLocked = extension.IsLocked();
        // A lock comes first: then the text tells how to open the place, and the upkeep is not
        // mentioned. Otherwise the monthly cost is added unless it is 0.
        description.Content = isLocked ? extension.description + "\n" + TellKeyTo(extension.Location)
            : upkeep == 0 ? extension.description
            : extension.description + "\n" + KrText.homebaseExtension_MonthlyCost.Translate(MoneyText.Plain(upkeep));
        main.textLabel!.Content = isLocked ? KrText.extensions_locked.Translate()
            : extension.IsBuilt() ? WithPrice(KrText.extensions_sell, extension.SaleRevenue, KrText.extensions_pullDown)
            : WithPrice(KrText.extensions_build, extension.Cost, KrText.extensions_buildFree);
        // Greyed when locked, but still to be pressed, since Act then tells which mission is
        // needed.
        main.SetEnabled(!isLocked, keepFunctionalityActive: true);
        showRank();
    }

    /// <summary>The mission that opens this part of the country.</summary>
    private static string TellKeyTo(KrEVOStage stage) => KrMissionManager.Instance
        && KrMissionManager.Instance.allMissionMetaDatas.Find(mission => mission.unlockedEvoStage == stage) is { } key
            ? KrText.missions_first.Translate(MissionFacts.NameOf(key)) : KrText.extensions_lockedInfo.Translate();

    /// <summary>
    /// Serves selling and building alike: a price of 0 gets words of its own, so the button doesn't
    /// offer an amount of nothing.
    /// </summary>
    private static string WithPrice(KrText text, int price, KrText withoutPrice) =>
        price == 0 ? withoutPrice.Translate() : text.Translate(MoneyText.Plain(price));

    /// <summary>
    /// The order of the cases matters: a locked extension is neither sold nor built, a built one
    /// can only be sold, and the question about building comes only after CanPay has agreed.
    /// </summary>
    private void Act()
    {
        if (extension is null) return;
        string colored = KrUIHelper.GetColoredString(extension.titel, KrUIHelper.COLOR_YELLOW);
        if (extension.IsLocked())
            KrUIWindowController.ShowConfirmWindow(KrText.extensions_locked.Translate(), TellKeyTo(extension.Location), null);
        else if (extension.IsBuilt())
            Ask(KrText.extensions_sellHeader, KrText.extensions_sellText.Translate(colored, MoneyText.Earned(extension.SaleRevenue)),
                extension.Sell, isDestructive: true);
        else if (KrEconomyManager.CanPay(extension.Cost))
            Ask(KrText.extensions_buildHeader, TellCosts(extension, colored), extension.Buy);
    }

    private static string TellCosts(KrHomebaseExtension extension, string name)
    {
        int upkeep = KrEconomyManager.Instance.GetExtensionUpkeep(extension);
        string price = MoneyText.Paid(extension.Cost);
        return upkeep == 0 ? KrText.extensions_buildText.Translate(name, price)
            : KrText.extensions_buildMonthly.Translate(name, price, MoneyText.Paid(upkeep));
    }

    /// <summary>
    /// Sell and Buy are bound to the extension when the question is asked, so a later Show on this
    /// card can't change what the open window deals with. The callback is skipped if the deal
    /// returns false.
    /// </summary>
    private void Ask(KrText header, string text, Func<bool> act, bool isDestructive = false) =>
        KrUIWindowController.ShowConfirmWindow(new KrUIConfirmWindow.KrUIConfirmWindowData(header.Translate(), text, () =>
        {
            if (act()) changed();
        }, null, KrText.confirm.Translate(), KrText.cancel.Translate()) { useSecureConfirm = isDestructive });
}
