/*
 * Places, draws and blinks the caret of a text field, and slides a long line so that the caret
 * stays in view. Presses and drags become a character index in caret, while anchor holds the other
 * end of the marked text. PlaceCaret then calls ShowCaret, which makes the drawing when it is
 * first needed, restarts the blinking and asks for a redraw.
 */
using System.Numerics;

namespace Kr.Engine;

public partial class InputField
{
    private Drawing? caretDrawing;
    private double caretShownSince;
    private bool isCaretSeen;

    public override void OnPointerDown(PointerEvent e)
    {
        bool wasFocused = IsFocused;
        base.OnPointerDown(e);
        // The press that gives focus places no caret, so the text stays marked as Focus left it.
        if (wasFocused && IsFocused) PlaceCaret(e, keepsAnchor: IsShiftHeld);
    }

    public virtual void OnPotentialDrag(PointerEvent e) { }

    public virtual void OnDrag(PointerEvent e) { if (IsFocused) PlaceCaret(e, keepsAnchor: true); }

    private void PlaceCaret(PointerEvent e, bool keepsAnchor)
    {
        if (!Label) return;
        Vector2 point = Label.UiRect.FromScreen(e.Position);
        Rect area = Label.UiRect.Local;
        // The height is turned into a distance from the top: in an area from -20 to 20, a point at
        // 15 becomes 5.
        caret = Label.CharacterAt(new(point.X - area.X, area.YMax - point.Y));
        if (!keepsAnchor) anchor = caret;
        ShowCaret();
    }

    private void ShowCaret()
    {
        if (!Label || !caretDrawing && !IsFocused) return;
        if (!caretDrawing)
        {
            caretDrawing = Label.Object.AddChild<Drawing>("Caret");
            caretDrawing.IsPointerTarget = false;
            caretDrawing.Reach = 4;
            caretDrawing.Draw = DrawCaret;
            caretDrawing.UiRect.Stretch();
        }
        caretShownSince = Clock.UnscaledNow;
        isCaretSeen = true;
        caretDrawing.Enabled = IsFocused;
        caretDrawing.MarkChanged();
        KeepCaretInSight(Label);
    }

    private void Blink()
    {
        // Seen for the first 0.53 of every 1.06 seconds: hidden 0.6 seconds after ShowCaret, seen
        // again at 1.1.
        bool now = (Clock.UnscaledNow - caretShownSince) % 1.06 < 0.53;
        if (now == isCaretSeen) return;
        isCaretSeen = now;
        if (caretDrawing) caretDrawing.MarkChanged();
    }

    private void DrawCaret(Pen pen)
    {
        if (!Label) return;
        float height = Label.FittedSize * 1.1f;
        Vector2 at = Label.PlaceOf(caret), from = Label.PlaceOf(anchor);
        if (caret != anchor && at.Y == from.Y)
            pen.Fill(new(MathF.Min(at.X, from.X), at.Y - height / 2, MathF.Abs(at.X - from.X), height), Label.Color.WithAlpha(0.3f));
        if (isCaretSeen) pen.Fill(new(at.X - 1, at.Y - height / 2, 2, height), Label.Color);
    }

    /// <summary>A text longer than its field slides along under the mask around the label.</summary>
    private void KeepCaretInSight(Text label)
    {
        if (IsMultiLine || label.UiRect.ParentRect is not { } frame || !frame.Mask) return;
        // Without focus the start of the text is sought. With room 196 and shift 0, a caret at 250
        // gives shift -54; back at 10 it would lie at -44, so the shift becomes -10.
        float at = label.PlaceOf(IsFocused ? caret : 0).X, shift = label.UiRect.OffsetMin.X, room = frame.Size.X - 4;
        if (label.PreferredWidth <= room) shift = 0;
        else if (at + shift > room) shift = room - at;
        else if (at + shift < 0) shift = -at;
        label.UiRect.Stretch(left: shift, right: -shift);
    }
}
