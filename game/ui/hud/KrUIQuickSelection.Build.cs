/*
 * Lays out the sheet of the list in code and adapts it to what it shows. Build cuts one area into
 * title, foot, tabs and list, and keeps in fields whatever changes later. ExplainHold fills the
 * foot for the device in use, and FitSheet takes the height from the number of active rows.
 * FitSheet therefore comes last, when the rows are filled and it is settled whether the foot is
 * shown.
 */
using Kr.Localization;

namespace Kr.UI;

public partial class KrUIQuickSelection
{
    private const float Width = 640, Height = 968, Least = 240;

    /// <summary>Does by the keyboard what a long press on the selected row does.</summary>
    internal const KeyCode KeyHold = KeyCode.X;

    private Image iconHold = null!, iconSelect = null!, iconBack = null!;
    private UiRect sheet = null!, longPress = null!, padKeys = null!, list = null!;

    /// <summary>The height of the sheet without its list.</summary>
    private float frameHeight;

    internal static T Build<T>(SceneObject canvas) where T : KrUIQuickSelection, new()
    {
        SceneObject place = canvas.AddChild(typeof(T).Name);
        place.UiRect.Stretch();
        place.SetActive(false);
        return place.Add<T>(list => list.Build());
    }

    private void Build()
    {
        Image shade = Object.AddChild<Image>("Behind");
        shade.UiRect.Stretch();
        shade.Color = Color.Black.WithAlpha(0.25f);
        buttonOverlay = shade.Object.Add<KrUIButton>();
        buttonOverlay.Navigation = Navigation.None;

        Kit kit = Kit.Pinned(Object, "Sheet", new(1, 0.5f), Width, Height);
        kit.Shadow(kit.Area, 40).UiRect.Stretch();
        kit.Plate(kit.Area, Palette.Night).UiRect.Stretch();
        Area inside = kit.Area.Inset(28, 24), head = inside.CutTop(56, 20), foot = inside.CutBottom(40, 16);
        machineInfo = KrUIMachineInfo.Build(kit, head.CutRight(330, 16));
        labelTitle = kit.Label<KrUIText>(head, "", Lettering.Heading, Palette.Text);
        Kit hold = kit.Group(foot, "Long press");
        iconHold = hold.Icon("x64_Inputs_Hold", foot.X + 16, foot.MiddleY, 36, Color.White);
        labelHold = hold.Label<KrUIText>(foot with { X = foot.X + 44, Width = foot.Width - 44 }, "", Lettering.Small, Palette.SoftText);
        BuildPadKeys(kit, foot);
        BuildTabs(kit, ref inside);
        scrollView = kit.List(inside with { X = inside.X - 10, Width = inside.Width + 20 });
        sheet = kit.Parent.UiRect;
        longPress = hold.Parent.UiRect;
        list = scrollView.UiRect;
        // Measured after BuildTabs, which may have taken some of the area: whatever it cuts off
        // counts as frame and not as list.
        frameHeight = Height - inside.Height;
        list.Pin(new(0, 1), new(0, 1), new(inside.X - 10, -inside.Y), list.Size);
        // Pinned to the lower left corner, while the list hangs from the upper left. When FitSheet
        // changes the height, the foot thus moves with the bottom edge and the list keeps its
        // place under the title.
        foreach (UiRect row in (ReadOnlySpan<UiRect>)[longPress, padKeys])
            row.Pin(Vector2.Zero, Vector2.Zero, new(foot.X, Height - foot.Bottom), row.Size);
    }

    /// <summary>At the right end of the foot, beside what X does.</summary>
    private void BuildPadKeys(Kit kit, Area foot)
    {
        Kit keys = kit.Group(foot, "Gamepad");
        padKeys = keys.Parent.UiRect;
        // The two keys leave 10 units between them: the first reaches from 260 to 120 units before
        // the right end, the second from 110 to the end.
        iconSelect = BuildPadKey(keys, foot with { X = foot.Right - 260, Width = 140 }, KrText.UILegend_Confirm);
        iconBack = BuildPadKey(keys, foot with { X = foot.Right - 110, Width = 110 }, KrText.UILegend_Back);
    }

    private static Image BuildPadKey(Kit kit, Area at, KrText action)
    {
        kit.Label(at with { X = at.X + 44, Width = at.Width - 44 }, action, Lettering.Small, Palette.SoftText);
        return kit.Icon("x64_Inputs_Hold", at.X + 16, at.MiddleY, 32, Color.White);
    }

    /// <summary>The mouse is held; gamepad and keyboard have a button for it.</summary>
    private void ExplainHold(UsedDevice device)
    {
        bool hasPad = device == UsedDevice.Gamepad, hasMouse = device == UsedDevice.Pointer;
        iconHold.Sprite = hasPad ? KrUIManager.GetPadIcon(KrMenuControllerButtons.X)
            : ControlIcons.SpriteOf(hasMouse ? KeyCode.MouseLeft : KeyHold);
        string action = held.Translate();
        labelHold.Content = hasMouse ? KrText.hud_Hold.Translate(action) : action;
        padKeys.Object.SetActive(hasPad);
        iconSelect.Sprite = KrUIManager.GetPadIcon(KrMenuControllerButtons.A);
        iconBack.Sprite = KrUIManager.GetPadIcon(KrMenuControllerButtons.B);
    }

    /// <summary>A short list takes a small sheet.</summary>
    private void FitSheet()
    {
        float rows = activeItems.Count * (KrUIQuickSelectionItem.Height + 8) + 12;
        bool hasFoot = longPress.Object.ActiveSelf || padKeys.Object.ActiveSelf;
        float frame = frameHeight - (hasFoot ? 0 : longPress.Height + 16);
        // An empty list asks for 12 units: with a frame of 180, the sum of 192 is raised to 240
        // and the list gets 60. A long list stops at 968 and has to scroll in the 788 that remain.
        sheet.Height = Math.Clamp(frame + rows, Least, Height);
        list.Height = sheet.Height - frame;
    }

    protected virtual void BuildTabs(Kit kit, ref Area inside) { }
}
