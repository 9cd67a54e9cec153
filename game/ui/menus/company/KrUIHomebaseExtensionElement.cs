using Kr.Localization;

namespace Kr.UI;

/// <summary>One building of a home base: what it does and costs, and the button to build it or to pull it down.</summary>
public sealed class KrUIHomebaseExtensionElement : KrBehaviour
{
    private KrHomebaseExtension? extension;
    private Image icon = null!;
    private Text title = null!;
    private Text description = null!;
    private Text monthlyCost = null!;
    private KrUIButton main = null!;
    private Action changed = null!, showRank = null!;

    public KrUIButton Button { get; private set; } = null!;

    /// <param name="changed">Called when the player has built or sold something.</param>
    public static KrUIHomebaseExtensionElement Build(Kit page, Area place, Action changed)
    {
        Image plate = page.Plate(place, Palette.Ground, name: "Extension");
        KrUIHomebaseExtensionElement made = plate.Object.Add<KrUIHomebaseExtensionElement>();
        made.changed = changed;
        made.Button = page.Pressable<KrUIButton>(plate, made.Act);
        made.Fill(page.In(plate, place), place.Inset(28, 20));
        return made;
    }

    private void Fill(Kit kit, Area place)
    {
        main = kit.Button<KrUIButton>(place.CutBottom(Kit.ButtonHeight, 12), "", Act);
        main.Object.Name = "Act";
        showRank = CardAction.Join(Button, main, () => extension is not null && !extension.IsBuilt());
        Area head = place.CutTop(84, 8);
        icon = kit.Icon((Sprite?)null, head.X + 40, head.MiddleY, 80, Palette.Yellow);
        head.CutLeft(100);
        title = kit.Label(head.CutTop(44), "", Lettering.Heading, Palette.Text);
        monthlyCost = kit.Label(head, "", Lettering.Small, Palette.SoftText);
        description = kit.Paragraph(place, "", Lettering.Small, Palette.SoftText);
    }

    public void Show(KrHomebaseExtension shown)
    {
        extension = shown;
        extension.InitUIElements();
        icon.Sprite = extension.mainIcon;
        title.Content = extension.titel;
        description.Content = extension.description;
        int upkeep = KrEconomyManager.Instance.GetExtensionUpkeep(extension);
        monthlyCost.Content = Written.AsLine(upkeep == 0 ? KrText.extensions_noUpkeep.Translate()
            : KrText.homebaseExtension_MonthlyCost.Translate(MoneyText.Plain(upkeep)));
        bool isLocked = extension.IsLocked();
        main.textLabel!.Content = isLocked ? KrText.extensions_locked.Translate()
            : extension.IsBuilt() ? WithPrice(KrText.extensions_sell, extension.SaleRevenue, KrText.extensions_pullDown)
            : WithPrice(KrText.extensions_build, extension.Cost, KrText.extensions_buildFree);
        main.SetEnabled(!isLocked, keepFunctionalityActive: true);
        showRank();
    }

    private static string WithPrice(KrText text, int price, KrText withoutPrice) =>
        price == 0 ? withoutPrice.Translate() : text.Translate(MoneyText.Plain(price));

    private void Act()
    {
        if (extension is null) return;
        string colored = KrUIHelper.GetColoredString(extension.titel, KrUIHelper.COLOR_YELLOW);
        if (extension.IsLocked())
            KrUIWindowController.ShowConfirmWindow(KrText.extensions_locked, KrText.extensions_lockedInfo, null);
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

    private void Ask(KrText header, string text, Func<bool> act, bool isDestructive = false) =>
        KrUIWindowController.ShowConfirmWindow(new KrUIConfirmWindow.KrUIConfirmWindowData(header.Translate(), text, () =>
        {
            if (act()) changed();
        }, null, KrText.confirm.Translate(), KrText.cancel.Translate()) { useSecureConfirm = isDestructive });
}
