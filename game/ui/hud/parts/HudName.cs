using System.Collections;
using Kr.Localization;

namespace Kr.UI;

/// <summary>Tells what a control does while the mouse rests on it, or while keys would press it.</summary>
public sealed class HudName : Graphic
{
    /// <summary>A text, or one that stands in the frame of another, such as "Hold: {0}".</summary>
    public readonly record struct Line(KrText Text, KrText Frame = KrText.Undefined)
    {
        /// <summary>The mouse button must be held for it.</summary>
        public bool IsHeld => Frame == KrText.hud_Hold;

        public override string ToString() =>
            Text == KrText.Undefined ? "" : Frame == KrText.Undefined ? Text.Translate() : Frame.Translate(Text.Translate());
    }

    /// <summary>Hears of mouse and keys for the name, which lies beside the control.</summary>
    private sealed class Ear : UiComponent, IPointerEnterHook, IPointerExitHook, IPointerDownHook, ISelectHook, IDeselectHook
    {
        public HudName name = null!;

        public void OnPointerEnter(PointerEvent e)
        {
            if (e.Dragged != null) return; // the mouse only passes with another control in hand
            Transform.SetAsLast(); // over its neighbours
            name.Show(e.PointerId == PointerEvent.Mouse);
        }

        public void OnPointerExit(PointerEvent e) => name.Show(false);

        public void OnPointerDown(PointerEvent e) => name.Show(false);

        public void OnSelect(UiEvent e)
        {
            if (!EventSystem.ShowsFocus) return;
            Transform.SetAsLast();
            name.Show(true, isForKeys: true);
        }

        public void OnDeselect(UiEvent e) => name.Show(false);
    }

    private const float Margin = 14, Gap = 6, Height = 42, SecondsSeen = 4, MouseWidth = 28;

    private static readonly Sprite mouseButton = ControlIcons.SpriteOf(KeyCode.MouseLeft);

    private Line first, second;
    private bool isSeen, isAbove;

    /// <summary>The side from which the plate grows: 0 is the control's left edge, 1 its right edge.</summary>
    private float side;

    /// <summary>The plate is as long as its words.</summary>
    protected override float Overhang => isSeen ? 600 : 0;

    /// <summary>Adds a name below the control and its key, or above them.</summary>
    public static HudName Put(Component control, float side, bool above, Line first, Line second = default)
    {
        Kit kit = Kit.In(control.Object);
        float distance = KeyCap.Height / 2 + Gap;
        var at = new Area(0, above ? -Height - distance : kit.Area.Height + distance, kit.Area.Width, Height);
        HudName made = kit.Place("Name", at).Add<HudName>(n =>
        {
            n.first = first;
            n.second = second;
            n.side = side;
            n.isAbove = above;
            n.IsPointerTarget = false;
        });
        control.Object.Add<Ear>(ear => ear.name = made);
        return made;
    }

    public void Tell(Line first, Line second = default)
    {
        Set(ref this.first, first);
        Set(ref this.second, second);
    }

    /// <summary>For the mouse only a few seconds long, because players who change to the keyboard leave it where it is.</summary>
    private void Show(bool seen, bool isForKeys = false)
    {
        Set(ref isSeen, seen);
        StopAllRoutines();
        if (seen && !isForKeys) StartRoutine(HideLater());
    }

    private IEnumerator HideLater()
    {
        yield return Wait.RealSeconds(SecondsSeen);
        Set(ref isSeen, false);
    }

    // A control that goes while the mouse is on it hears no more of the mouse.
    protected override void OnDisable()
    {
        isSeen = false;
        base.OnDisable();
    }

    protected override void OnPaint(Pen pen)
    {
        if (!isSeen) return;
        string name = first.ToString(), more = second.ToString();
        if (name.Length == 0)
        {
            name = more;
            more = "";
        }
        if (name.Length == 0) return;
        float beforeMore = more.Length > 0 && second.IsHeld ? MouseWidth : 0;
        float width = MathF.Max(Lettering.SmallStrong.Measure(name), beforeMore + Lettering.Small.Measure(more)) + 2 * Margin;
        float line = Lettering.Small.Line;
        var plate = new Area(pen.Area.X + (pen.Area.Width - width) * side, pen.Area.Y, width, line * (more.Length > 0 ? 2 : 1) + 8);
        if (isAbove) plate.Y = pen.Area.Bottom - plate.Height;
        pen.Fill(plate, Palette.DarkGlass, Kit.Corner);
        Area place = plate.Inset(Margin, 4);
        pen.Text(name, place.CutTop(line), Fonts.Bold, Lettering.Small.Size, Palette.Text);
        if (more.Length == 0) return;
        Area mouse = place.CutLeft(beforeMore);
        if (beforeMore > 0) pen.Icon(mouseButton, mouse.X + 9, place.MiddleY, 26, Color.White);
        pen.Text(more, place, Fonts.Regular, Lettering.Small.Size, Palette.SoftText);
    }
}
