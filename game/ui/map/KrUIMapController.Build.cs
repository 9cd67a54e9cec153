using Kr.Localization;

namespace Kr.UI;

public sealed partial class KrUIMapController
{
    private const float MenuWidth = 500, FilterWidth = 400, FilterRow = 68, FilterPadding = 20, FilterGap = 12, ToggleSize = 64;
    private const float FilterHeight = 4 * FilterRow + 2 * FilterPadding;

    public static KrUIMapController Create() => NewCanvas("Map", KrUILayer.Map).Add<KrUIMapController>(static map => map.Build());

    private void Build()
    {
        Kit.ShadeAtEdge(Object, clear: 840, dark: 1000, alpha: 0.65f);
        crossHair = BuildCrossHair();
        SceneObject area = Object.AddChild("Icons");
        rectMap = area.UiRect.Stretch();
        BuildName();
        BuildFilters();
        BuildWayBack();
        BuildMenu();
    }

    private SceneObject BuildCrossHair()
    {
        const float Size = 84, Arm = 22;
        SceneObject mark = Object.AddChild("Cross-hair");
        mark.UiRect.Pin(new(0.5f), new(0.5f), Vector2.Zero, new(Size));
        Kit.In(mark).Draw(new(0, 0, Size, Size), static pen =>
        {
            float middle = pen.Area.MiddleX, end = pen.Area.Width;
            foreach ((Color color, float width) in (ReadOnlySpan<(Color, float)>)[(Palette.Night, 9), (Palette.Text, 4)])
            {
                pen.Line(middle, 0, middle, Arm, color, width);
                pen.Line(middle, end - Arm, middle, end, color, width);
                pen.Line(0, middle, Arm, middle, color, width);
                pen.Line(end - Arm, middle, end, middle, color, width);
            }
        });
        return mark;
    }

    /// <summary>The plate is as wide as the name needs.</summary>
    private void BuildName()
    {
        Image plate = Object.AddChild<Image>("Part of the country");
        plate.Color = Palette.DarkGlass;
        plate.Corner = Kit.Corner;
        plate.IsPointerTarget = false;
        plate.UiRect.Pin(new(0, 1), new(0, 1), new(Kit.Page.X, -Kit.Page.Y), new(300, 116));
        plate.Object.Add<HorizontalLayout>(static row =>
        {
            row.Padding = new Padding(36, 36, 14, 38);
            row.Alignment = new(0, 0.5f);
        });
        plate.Object.Add<FitToContent>(static fit =>
        {
            fit.Width = true;
            fit.Height = false;
        });
        labelEvoStage = plate.Object.AddChild<KrUIText>("Name");
        Lettering.Title.ApplyTo(labelEvoStage);
        labelEvoStage.Wraps = false;
        labelEvoStage.IsPointerTarget = false;
        GroundLine line = plate.Object.AddChild<GroundLine>("Ground line");
        line.Color = Palette.Yellow;
        line.Strokes = 60;
        line.IsPointerTarget = false;
        line.UiRect.Pin(Vector2.Zero, new(0, 0), new(36, 14), new(96, 16));
        line.Object.Add<LayoutElement>(static element => element.IsIgnored = true);
        plate.Object.SetActive(false);
    }

    /// <summary>How much of the upper right corner the filters cover.</summary>
    internal Vector2 FilterCorner => new Vector2(Kit.Page.X, Kit.Page.Y)
        + (toggleShowLegend.IsOn ? new(FilterWidth + FilterGap + ToggleSize, FilterHeight) : new(ToggleSize));

    /// <summary>Where the filter ends when it is open.</summary>
    internal static float LowerEdgeOfFilter => Kit.Page.Y + FilterHeight;

    /// <summary>How much of the lower edge the way back takes up, with the key that stands out above it.</summary>
    internal static float FootHeight => Kit.Page.Y + Kit.ButtonHeight + 24;

    private void BuildFilters()
    {
        Kit corner = Kit.Pinned(Object, "Filters", new(1, 1), FilterWidth + FilterGap + ToggleSize, FilterHeight, Kit.Page.X, Kit.Page.Y);
        Area place = corner.Area;
        Area at = place.CutRight(ToggleSize, FilterGap) with { Height = ToggleSize };
        toggleShowLegend = BuildFilterSwitch(corner, at);
        PressesKeys.Of(KeyCap.Put(corner, at.Right - 4, at.Bottom - 4, KeyFilter));
        Image plate = corner.Plate(place, Palette.DarkGlass);
        filterPanel = plate.Object;
        Kit panel = corner.In(plate, place);
        Area rows = place.Inset(FilterPadding);
        filterAll = BuildFilter(panel, rows.CutTop(FilterRow), KrText.map_All, "x50_Icons_Filter", Palette.Text, Palette.OnYellow);
        filterLocation = BuildFilter(panel, rows.CutTop(FilterRow), KrText.map_Places,
            "x50_Icons_Homebase", Palette.Blue, Palette.OnYellow);
        filterVehicle = BuildFilter(panel, rows.CutTop(FilterRow), KrText.vehicles, "x50_Icons_Vehicle", Palette.Yellow, Palette.OnYellow);
        filterSite = BuildFilter(panel, rows.CutTop(FilterRow), KrText.map_Sites, "x50_Icons_Job", Palette.Green, Palette.Text);
        filterPanel.SetActive(false);
    }

    private static KrUIToggle BuildFilterSwitch(Kit kit, Area at)
    {
        Image plate = kit.Plate(at, Palette.DarkGlass, name: "Filter");
        Image icon = kit.In(plate, at).Icon("x50_Icons_Filter", at.MiddleX, at.MiddleY, 36, Palette.Text);
        KrUIToggle toggle = plate.Object.Add<KrUIToggle>(t =>
        {
            t.imgToggle = plate;
            t.imgIcon = icon;
            t.Navigation = Navigation.None;
        });
        ControlLook.On(toggle, plate, new(Palette.DarkGlass, Palette.Control, Palette.DarkGlass), shrinks: false);
        toggle.onValueChanged.Add(on => icon.Color = on ? Palette.Yellow : Palette.Text);
        return toggle;
    }

    /// <summary>The whole row is pressed, not only its switch.</summary>
    private static KrUIToggle BuildFilter(Kit kit, Area row, KrText name, string icon, Color color, Color iconColor)
    {
        Image plate = kit.Plate(row, Color.Clear, name: name.ToString());
        Kit inside = kit.In(plate, row);
        inside.Disc(row.X + 28, row.MiddleY, 24, color).IsPointerTarget = false;
        inside.Icon(icon, row.X + 28, row.MiddleY, 32, iconColor);
        inside.Label(new(row.X + 68, row.Y, row.Width - 150, row.Height), name, Lettering.Body, Palette.Text);
        SwitchFace face = inside.Place("Switch", new(row.Right - 68, row.MiddleY - 17, 64, 34)).Add<SwitchFace>();
        face.IsPointerTarget = false;
        KrUIToggle toggle = plate.Object.Add<KrUIToggle>(static t => t.Navigation = Navigation.None);
        toggle.onValueChanged.Add(on => face.Show(on, instant: false));
        ControlLook.On(toggle, null, default, shrinks: false).FrameDistance = -4;
        return toggle;
    }

    private void BuildMenu()
    {
        Image plate = Object.AddChild<Image>("Menu");
        plate.Color = Palette.Ground;
        plate.Corner = Kit.Corner;
        contextMenu = plate.UiRect.Pin(new(0.5f), new(0, 1), Vector2.Zero, new(MenuWidth, 300));
        Kit kit = new(plate.Object, new(0, 0, MenuWidth, 300));
        float width = MenuWidth - 2 * MenuPadding;
        contextMenuHeaderText = kit.Label<KrUIText>(new(MenuPadding, MenuPadding - 6, width, 44), "", Lettering.Heading, Palette.Text);
        contextMenuPlaceText = kit.Label<KrUIText>(new(MenuPadding, MenuPadding + 40, width, 34), "", Lettering.Small, Palette.SoftText);
        contextMenuMachineText = kit.Label<KrUIText>(
            new(MenuPadding, MenuPadding + 40 + MenuNote, width, 34), "", Lettering.Small, Palette.SoftText);
        contextMenuMachineText.Overflow = TextOverflow.Dots;
        contextMenuBody = kit.Place("Entries", new(MenuPadding, MenuPadding + MenuHead, width, 0)).UiRect;
        contextMenuBody.Pin(new(0, 1), new(0, 1), new(MenuPadding, -MenuPadding - MenuHead), new(width, 0));
        plate.Object.SetActive(false);
    }

    /// <summary>For all but gamepad players, who see what their buttons do.</summary>
    private void BuildWayBack()
    {
        Kit corner = Kit.Pinned(Object, "Way back", new(1, 0), 1400, Kit.ButtonHeight, Kit.Page.X, Kit.Page.Y);
        Area row = corner.Area;
        buttonCloseMap = corner.Button(row.CutRight(220, 32), KrText.UILegend_Back);
        buttonCloseMap.Navigation = Navigation.None;
        PressesKeys.Of(KeyCap.Put(corner, row.Right + 32 + 220 - 10, 6, KeyCode.Escape));
        NoticeText keys = corner.Label<NoticeText>(row, "", Lettering.Small, Palette.Text, TextAlign.Right);
        keys.SetLocaKey(KrText.map_Keys);
        keys.LetPress();
        corner.Parent.Add<PointerOnly>();
    }
}
