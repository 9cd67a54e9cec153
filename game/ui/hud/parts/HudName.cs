using Kr.Localization;

namespace Kr.UI;

/// <summary>Names a button of the HUD while the mouse is on it, and tells what holding the button does.</summary>
public sealed class HudName : Graphic
{
    private const float Margin = 14, Gap = 6;

    private KrText text, held;
    private bool isSeen;

    /// <summary>Where the plate grows from: 0 is the button's left edge, 1 its right one.</summary>
    private float side;

    public KrText Text { get => text; set => Set(ref text, value); }

    /// <summary>The plate is as long as its words.</summary>
    protected override float Overhang => isSeen ? 440 : 0;

    /// <summary>Below the button and its key, or above.</summary>
    public static HudName Put(Kit kit, KrUIButton button, float side, bool above, KrText text, KrText held)
    {
        const float Height = 42;
        var at = new Area(0, above ? -Height - Gap : kit.Area.Height + KeyCap.Height / 2 + Gap, kit.Area.Width, Height);
        HudName made = kit.Place("Name", at).Add<HudName>(n => (n.text, n.held, n.side, n.IsPointerTarget) = (text, held, side, false));
        button.onPointerEnter.Add(_ => made.Show(true));
        button.onPointerExit.Add(_ => made.Show(false));
        return made;
    }

    private void Show(bool seen) => Set(ref isSeen, seen);

    // A button that goes while the mouse is on it hears no more of the mouse.
    protected override void OnDisable()
    {
        isSeen = false;
        base.OnDisable();
    }

    protected override void OnPaint(Pen pen)
    {
        if (!isSeen) return;
        string name = text.Translate(), more = held == KrText.Undefined ? "" : KrText.hud_Hold.Translate(held.Translate());
        float width = MathF.Max(Lettering.SmallStrong.Measure(name), Lettering.Small.Measure(more)) + 2 * Margin, line = Lettering.Small.Line;
        var plate = new Area(pen.Area.X + (pen.Area.Width - width) * side, pen.Area.Y, width, line * (more.Length > 0 ? 2 : 1) + 8);
        pen.Fill(plate, Palette.DarkGlass, Kit.Corner);
        Area place = plate.Inset(Margin, 4);
        pen.Text(name, place.CutTop(line), Fonts.Bold, Lettering.Small.Size, Palette.Text);
        if (more.Length > 0) pen.Text(more, place, Fonts.Regular, Lettering.Small.Size, Palette.SoftText);
    }
}
