/*
 * Builds the start menu: picture and shades, the title, the company preview that the screens
 * share, then the screens themselves. Create is the way in and runs Build, which fills the fields
 * that InitMenu, ShowFlare and HideTitle rely on, so those can only run afterwards.
 */
using static Kr.UI.KrUIScreen;

namespace Kr.UI;

public partial class KrUIStartMenu
{
    private const float FlareRadius = 128;

    /// <summary>Where the preview stands, with room beside it for what is told of the company.</summary>
    public static Area PreviewPlace => new(96, 372, KrUIProfileSlot.Width, KrUIProfileSlot.Height);

    /// <summary>
    /// Begins 24 to the right of the preview, which ends at 96 + 392 = 488, and shares its top and
    /// height so that both stand in one row.
    /// </summary>
    public static Area PanelPlace => new(512, 372, 1312, KrUIProfileSlot.Height);

    public static KrUIStartMenu Create()
    {
        KrUIStartMenu menu = NewCanvas("Start menu", KrUILayer.Menu).Add<KrUIStartMenu>();
        menu.Build();
        return menu;
    }

    private void Build()
    {
        rawBackground = Kit.Backdrop(Object);
        Kit.ShadeLeft(Object, clear: 1500, alpha: 0.69f);
        Kit.ShadeBelow(Object, clear: 780, dark: 1010, alpha: 0.75f);
        Kit page = Kit.On(Object);
        BuildTitle(page);
        selectedProfileSlot = KrUIProfileSlot.Build(page, PreviewPlace);

        AddScreen<KrUIStartScreenLoading>(ScreenType.StartLoading);
        KrUIScreen selection = AddScreen<KrUIStartScreenProfileSelection>(ScreenType.StartProfileSelection);
        // These four lead back to the selection; the loading screen and the selection get no
        // previous screen here.
        foreach (KrUIScreen screen in (KrUIScreen[])
            [
                AddScreen<KrUIStartScreenProfileDetails>(ScreenType.StartProfileDetails),
                AddScreen<KrUIStartScreenProfileCreation>(ScreenType.StartProfileCreation),
                AddScreen<KrUIStartScreenProfileDelete>(ScreenType.StartProfileEditDelete),
                AddScreen<KrUICompanyScreenSettings>(ScreenType.ProfileSettings),
            ]) screen.PreviousScreen = selection;
    }

    /// <summary>The name stands on the ground line, as a building does on a section drawing.</summary>
    private void BuildTitle(Kit page)
    {
        var type = new Lettering(150, FontWeight.Bold, 150);
        const string Name = "Groundwork";
        // Line and flare follow the measured name. At a width of 900 the line starts at 96 and is
        // 892 long, and the flare is centred on its end at 988.
        float width = type.Measure(Name), ground = 236;
        Kit group = page.Group(new(90, 96, width + 16, 180), "Title");
        group.Label(new(90, ground - 140, width + 16, 150), Name, type, Palette.Text);
        group.GroundLine(96, ground, width - 8, strokes: width - 8, size: 2);
        rawFlare = group.Picture(null, Area.Around(96 + width - 8, ground, FlareRadius));
        rawFlare.Color = Color.Clear;
        rawFlare.IsPointerTarget = false;
        title = group.Parent;
        TitleGroup = group.Fader;
    }
}
