/*
 * Creates the objects of the ring menu in code, and later places the ring and writes its title.
 * The static Build adds the component, whose private Build makes the shade, the ring's buttons,
 * the centre, the title, the legend and the progress circle. Init then sets up the fading and
 * hides it all, so it needs what Build has made. When the menu is used, PlaceAt moves and scales
 * only the object in place, while ShowInfo writes names and tooltips into the one label.
 */
using Kr.Localization;

namespace Kr.UI;

public partial class KrUIContextMenu
{
    private const int ButtonCount = 8;

    /// <summary>Under a finger or the mouse a smaller ring is quicker, and leaves more of the machine in sight.</summary>
    private const float UnderPointer = 0.72f, TitleHeight = 80;

    public KrUIAnimationControl animationControl = null!;
    public KrUIContextMenuButton[] contextMenuButtons = [];
    public KrUIButton buttonCenter = null!;
    public KrUIText labelInfo = null!;

    private SceneObject ring = null!, place = null!;
    private CanvasGroup ringGroup = null!, groupInfoLabel = null!;
    private RingBar progress = null!;
    private Legend legend = null!;

    public static KrUIContextMenu Build(SceneObject windows)
    {
        SceneObject layer = windows.AddChild("Context menu");
        layer.UiRect.Stretch();
        return layer.Add<KrUIContextMenu>(menu => menu.Build());
    }

    private void Build()
    {
        ring = Object.AddChild("Ring");
        ring.UiRect.Stretch();
        ringGroup = ring.Add<CanvasGroup>();
        // Stretches over the whole layer, so that a press beside the ring closes the menu.
        Image shade = ring.AddChild<Image>("Shade");
        shade.UiRect.Stretch();
        shade.Color = Color.Black.WithAlpha(0.47f);
        shade.Object.Add<KrUIButton>(b => b.Navigation = Navigation.None).onClick += CloseMenu;

        const float Reach = RingSlice.Outer + 10;
        // A square with its corner at 0, so its middle lies at (Reach, Reach); the disc, the
        // slices and the centre are laid out from there.
        var middle = new Area(0, 0, 2 * Reach, 2 * Reach);
        place = ring.AddChild("Place");
        place.UiRect.Pin(new(0.5f), new(0.5f), Vector2.Zero, new(middle.Width, middle.Height));
        Kit kit = Kit.In(place);
        kit.Disc(Reach, Reach, Reach, Color.Black.WithAlpha(0.55f)).IsPointerTarget = false;
        contextMenuButtons = new KrUIContextMenuButton[ButtonCount];
        for (int i = 0; i < ButtonCount; i++) contextMenuButtons[i] = KrUIContextMenuButton.Build(kit, middle, this, i);
        BuildCentre(kit, Reach);
        BuildTitle();
        // Belongs to the ring and not to place, so it neither moves nor shrinks with the slices.
        legend = Kit.On(ring).Legend(new(96, 972, 1728, 52));
        // Hangs beside the ring, not in it, so that it can be shown while the ring is switched
        // off.
        progress = Object.AddChild<RingBar>("Progress");
        progress.Color = Palette.Yellow;
        progress.Track = Palette.Glass;
        progress.Width = 10;
        progress.IsPointerTarget = false;
    }

    private void BuildCentre(Kit kit, float middle)
    {
        Image disc = kit.Disc(middle, middle, RingSlice.Inner - 14, Palette.DarkGlass);
        kit.In(disc, Area.Around(middle, middle, RingSlice.Inner - 14)).Icon("x50_Icons_Fail", middle, middle, 56, Palette.SoftText);
        buttonCenter = disc.Object.Add<KrUIButton>(b => b.Navigation = Navigation.None);
        buttonCenter.onClick += CloseMenu;
    }

    /// <summary>Names the machine in white, or in yellow what the chosen part of the ring does.</summary>
    private void BuildTitle()
    {
        Image plate = place.AddChild<Image>("Title");
        plate.Color = Palette.DarkGlass;
        plate.Corner = Kit.Corner;
        plate.IsPointerTarget = false;
        plate.Object.Add<HorizontalLayout>(l => l.Padding = new Padding(40, 40, 18, 18));
        // The plate grows with its label, which is why the label must not wrap: a long name widens
        // the plate.
        plate.Object.Add<FitToContent>(f =>
        {
            f.Width = true;
            f.Height = true;
        });
        groupInfoLabel = plate.Object.Add<CanvasGroup>();
        labelInfo = plate.Object.AddChild<KrUIText>("Label");
        Lettering.Heading.ApplyTo(labelInfo);
        labelInfo.Wraps = false;
        labelInfo.IsPointerTarget = false;
    }

    /// <summary>Called once, after the whole interface has been created.</summary>
    public override void Init()
    {
        CanvasGroup all = Object.Add<CanvasGroup>();
        animationControl = Fading.On(all, normal: 0.8f, seconds: Motion.Menu);
        animationControl.InstantTransition(KrUIAnimation.State.Disabled);
        ring.SetActive(false);
        progress.Object.SetActive(false);
        ClearContextMenuButtons();
    }

    /// <summary>
    /// The whole ring and its title stay on the screen; near an edge it moves a little, but never out from under the pointer.
    /// </summary>
    private void PlaceAt(Vector2 point, bool isUnderPointer)
    {
        float scale = isUnderPointer ? UnderPointer : 1;
        Vector2 half = Object.UiRect.Size / 2, reach = new Vector2(RingSlice.Outer + RingSlice.Lifted) * scale;
        // Positions count from the middle of the layer. With half a height of 540 and a reach of
        // 300, the ring's middle stays within -240 and 240, so a press at 500 puts it at 240. On a
        // layer smaller than the ring the room is 0, and the ring sits in the middle instead of
        // getting limits the wrong way round.
        Vector2 room = Vector2.Max(Vector2.Zero, half - reach);
        Vector2 middle = Vector2.Clamp(point, -room, room);
        // With those numbers and a scale of 1, the title fits above only while the middle is lower
        // than 120, as 300 + 80 + 40 must still go on top.
        bool isTitleAbove = middle.Y + reach.Y + TitleHeight * scale + 40 < half.Y;
        place.UiRect.AnchoredPosition = isUnderPointer || isTitleAbove ? middle : middle - new Vector2(0, 40);
        place.UiRect.LocalScale = new(scale);
        UiRect title = groupInfoLabel.UiRect;
        float side = isTitleAbove ? 1 : -1;
        // Pinned to the upper or lower edge of place and pushed outwards by 40 + 36 = 76. It
        // shrinks with place, so the test above scales the title's height too.
        title.Pin(new(0.5f, isTitleAbove ? 1 : 0), new(0.5f), new(0, side * (TitleHeight / 2 + 36)), title.Size);
        // Takes the point itself and not the corrected middle: the circle stays round the pointer
        // even where the ring had to give way.
        ShowProgress(point, isUnderPointer);
        legend.Set(("L+A", KrText.UILegend_SelectItem.Translate()),
            ("B", KrText.UILegend_Back.Translate()));
    }

    /// <summary>While the press is held, a circle closes round the pointer.</summary>
    private void ShowProgress(Vector2 point, bool show)
    {
        progress.Object.SetActive(show);
        if (!show) return;
        progress.UiRect.Pin(new(0.5f), new(0.5f), point, new(128, 128));
        // The last press left the value at 1, so it goes back to 0 before it is set to 1 again.
        progress.Value = 0;
        progress.Value = 1;
    }

    /// <summary>Shows whose menu it is.</summary>
    public void SetInfoActive(bool active)
    {
        groupInfoLabel.Alpha = active ? 1 : 0;
        // Writes the name anew, as the label may still hold the tooltip of the last choice.
        if (active) ShowName();
    }

    /// <summary>
    /// The object may be gone while its menu is still there; then the title is empty.
    /// </summary>
    public void ShowName() =>
        ShowInfo(currentContextMenuProvider.IsAlive() ? currentContextMenuProvider.MenuName : "", KrUIHelper.COLOR_WHITE);

    public void ShowTooltip(string text) => ShowInfo(text, KrUIHelper.COLOR_YELLOW);

    private void ShowInfo(string text, Color color)
    {
        labelInfo.Content = text;
        labelInfo.Color = color;
    }
}
