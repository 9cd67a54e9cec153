using Kr.Localization;

namespace Kr.UI;

/// <summary>
/// What the pages of the menus have in common: title, money, and what the gamepad's buttons do. The rest belongs to the page.
/// </summary>
public sealed class PageFrame
{
    private const float LegendHeight = 52;
    private const float LegendGap = 28;
    private const float BackWidth = 280;

    private const float InfoWidth = 700;
    private const float HelpRadius = 26;

    /// <summary>The button that explains the page stands at the very right, so that the money can be of any length.</summary>
    private const float HelpWidth = 2 * HelpRadius + 24;

    private readonly KrUIScreen screen;
    private readonly Legend legend;
    private readonly Text title;
    private (string Key, KrText Does)[] usualKeys = [];
    private bool isAtBack;

    /// <summary>What is left for the page's own things.</summary>
    public Area Place;

    private PageFrame(KrUIScreen screen, Area page, KrText name)
    {
        this.screen = screen;
        Kit = Kit.On(screen.Object);
        Place = page;
        title = Kit.PageHead<KrUIText>(ref Place, "");
        title.IsRich = false;
        ((KrUIText)title).SetLocaKey(name);
        MoneyDisplay.Build(Kit, page with { Width = page.Width - HelpWidth });
        legend = Kit.Legend(Place.CutBottom(LegendHeight, LegendGap));
    }

    public Kit Kit { get; }

    /// <summary>The button that leads back, on a page that has one of its own.</summary>
    public Button? Back { get; private set; }

    /// <summary>
    /// What all pages of a menu share in their heads: a line on the right for them to fill, and a button that explains the page. Called
    /// when the pages are there, so that both lie over them.
    /// </summary>
    public static void BuildSharedHead(KrUIMenu menu)
    {
        Kit kit = Kit.On(menu.Object);
        Area page = Kit.Page;
        float middle = page.Y + Kit.ButtonHeight / 2 - 6;
        menu.buttonShowScreenInfo = kit.RoundButton<KrUIButton>(
            page.Right - HelpRadius, middle, HelpRadius, "x50_Icons_Help");
        menu.buttonShowScreenInfo.Navigation = Navigation.None; // a key and a gamepad's Y do it from anywhere
        Area help = Area.Around(page.Right - HelpRadius, middle, HelpRadius);
        KeyCap.Put(kit.In(menu.buttonShowScreenInfo, help), help.MiddleX, help.Bottom + 12, KrUIHUDController.KeyHelp);
        Area below = page with { Y = page.Y + 120, X = page.Right - InfoWidth, Width = InfoWidth, Height = 56 };
        menu.labelHeaderInfo = kit.Label<KrUIText>(below, "", Lettering.Small, Palette.SoftText, TextAlign.Right);
    }

    /// <summary>For a page beside the company's rooms.</summary>
    public static PageFrame BesideRooms(KrUIScreen screen, KrText name) => new(screen, KrUICompanyMenu.PagePlace, name);

    /// <summary>For a page that takes the whole width. It has a button of its own to go back with.</summary>
    public static PageFrame OfFullWidth(KrUIScreen screen, KrText name, Action back)
    {
        var frame = new PageFrame(screen, Kit.Page, name);
        Area bottom = Kit.Page.CutBottom(Kit.ButtonHeight);
        frame.Back = frame.Kit.Button(bottom with { Width = BackWidth }, KrText.UILegend_Back, back);
        frame.Back.StateChanged.Add(change => frame.TellFocus(change.State is SelectableState.Selected or SelectableState.Pressed));
        frame.Place.Height = bottom.Y - 20 - frame.Place.Y;
        return frame;
    }

    /// <summary>Makes the place of a list so high that no row is cut in two.</summary>
    /// <param name="other">What the list needs besides its rows.</param>
    public static Area ForWholeRows(Area place, float row, float spacing, float other = 2 * Kit.ListMargin)
    {
        float count = MathF.Floor((place.Height - other + spacing) / (row + spacing));
        return place with { Height = count * (row + spacing) - spacing + other };
    }

    public void SetTitle(string text) => title.Content = text;

    /// <summary>
    /// Says what the buttons of a gamepad do. B always leads back, and Y explains the page.
    /// </summary>
    public void ShowKeys(params ReadOnlySpan<(string Key, KrText Does)> keys)
    {
        usualKeys = [.. keys];
        ShowKeys();
    }

    /// <summary>On the button that leads back, A does so, too.</summary>
    private void TellFocus(bool isAtBack)
    {
        if (this.isAtBack == isAtBack) return;
        this.isAtBack = isAtBack;
        ShowKeys();
    }

    private void ShowKeys()
    {
        var entries = new List<(string, string)>();
        foreach ((string key, KrText does) in usualKeys)
            entries.Add((key, (isAtBack && key == "A" ? KrText.UILegend_Back : does).Translate()));
        if (screen.HasInfo) entries.Add(("Y", KrText.UILegend_Help.Translate()));
        entries.Add(("B", KrText.UILegend_Back.Translate()));
        legend.Set([.. entries]);
    }
}
