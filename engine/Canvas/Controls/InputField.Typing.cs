/*
 * Turns struck keys and typed characters into edits and caret moves while a field has focus.
 * OnUpdateSelected hands each key to Strike first and the frame's characters to Insert afterwards.
 * Both work on caret and anchor, which are equal when nothing is marked, and change the text
 * through SetValue, which tells the listeners.
 */
namespace Kr.Engine;

public partial class InputField
{
    private static bool IsControlHeld =>
        Buttons.IsHeld(KeyCode.LeftControl) || Buttons.IsHeld(KeyCode.RightControl) || Buttons.IsHeld(KeyCode.LeftCommand)
        || Buttons.IsHeld(KeyCode.RightCommand);

    private static bool IsShiftHeld => Buttons.IsHeld(KeyCode.LeftShift) || Buttons.IsHeld(KeyCode.RightShift);

    private int MarkStart => Math.Min(caret, anchor);

    private int MarkEnd => Math.Max(caret, anchor);

    public virtual void OnUpdateSelected(UiEvent e)
    {
        if (!IsFocused) return;
        Blink();
        if (TypesWithGamepad is not null && NavigationKeys.SubmitWentUp && NavigationKeys.Device == UsedDevice.Gamepad)
        {
            e.Use();
            TypesWithGamepad(this);
            return;
        }
        // Up and down lead on to the neighbours; everything else belongs to the text.
        if (IsMultiLine || NavigationKeys.Direction.Y == 0) e.Use();
        // Focus is tested before each key because Enter, Tab or Escape may end typing; the keys
        // after it are then dropped.
        for (int i = 0; i < Buttons.Struck.Count && IsFocused; i++) Strike(Buttons.Struck[i]);
        if (IsFocused && Keyboard.Text.Length > 0) Insert(Keyboard.Text);
    }

    private void Strike(KeyCode key)
    {
        switch (key)
        {
            // With nothing marked, MarkEnd is the caret, so one character before it goes. At the
            // start the range is -1 to 0, which Remove cuts down to nothing.
            case KeyCode.Backspace: Remove(caret == anchor ? caret - 1 : MarkStart, MarkEnd); break;
            case KeyCode.Delete: Remove(MarkStart, caret == anchor ? caret + 1 : MarkEnd); break;
            case KeyCode.LeftArrow:
                // A marked text collapses to its edge instead of stepping: with anchor 1 and caret
                // 4, Left gives 1 and Right gives 4.
                MoveCaret(caret != anchor && !IsShiftHeld ? MarkStart : IsControlHeld ? WordBefore(caret) : caret - 1);
                break;
            case KeyCode.RightArrow:
                MoveCaret(caret != anchor && !IsShiftHeld ? MarkEnd : IsControlHeld ? WordAfter(caret) : caret + 1);
                break;
            case KeyCode.Home: MoveCaret(0); break;
            case KeyCode.End: MoveCaret(value.Length); break;
            case KeyCode.A when IsControlHeld:
                anchor = 0;
                caret = value.Length;
                ShowCaret();
                break;
            case KeyCode.Return or KeyCode.KeypadEnter when IsMultiLine: Insert("\n"); break;
            case KeyCode.Return or KeyCode.KeypadEnter: Unfocus(); break;
            case KeyCode.Tab:
                Unfocus();
                // Unfocus has already told Ended by now, so being deselected does not tell it a
                // second time.
                GoTo(IsShiftHeld ? FindUp() : FindDown());
                break;
            case KeyCode.Escape:
                // The old text must be back before Unfocus, which passes the current one to Ended.
                Value = valueBefore;
                Unfocus();
                break;
        }
    }

    private void Insert(string typed)
    {
        Remove(MarkStart, MarkEnd);
        foreach (char c in typed)
        {
            // Tested for each character, so a paste fills what room is left: with limit 5 and
            // "abcd", "xy" adds only the x.
            if (CharacterLimit > 0 && value.Length >= CharacterLimit) return;
            char taken = Accepts(c) ? Validate?.Invoke(value, caret, c) ?? c : '\0';
            if (taken == '\0') continue;
            int at = caret;
            // The caret moves before SetValue, which redraws it and calls listeners that may
            // change the text themselves.
            caret = anchor = at + 1;
            SetValue(value.Insert(at, taken.ToString()), tells: true);
        }
    }

    private bool Accepts(char c) => Kind switch
    {
        TypedKind.WholeNumber => char.IsAsciiDigit(c) || c == '-' && caret == 0 && !value.Contains('-'),
        TypedKind.DecimalNumber =>
            char.IsAsciiDigit(c) || c == '-' && caret == 0 && !value.Contains('-') || c is '.' or ',' && value.IndexOfAny(['.', ',']) < 0,
        _ => !char.IsControl(c) || c == '\n' && IsMultiLine,
    };

    private void Remove(int from, int to)
    {
        from = Math.Max(0, from);
        to = Math.Min(value.Length, to);
        // A caret behind a surrogate pair at 2 and 3 gives from 3, the low half; stepping back to
        // 2 removes both halves.
        if (from < to && from > 0 && char.IsLowSurrogate(value[from]) && char.IsHighSurrogate(value[from - 1])) from--;
        caret = anchor = from;
        if (from < to) SetValue(value.Remove(from, to - from), tells: true);
        else ShowCaret();
    }

    /// <summary>
    /// Takes places one beyond either end and clamps them. With Shift held the anchor stays, so the
    /// mark grows or shrinks.
    /// </summary>
    private void MoveCaret(int to)
    {
        caret = Math.Clamp(to, 0, value.Length);
        if (!IsShiftHeld) anchor = caret;
        ShowCaret();
    }

    /// <summary>
    /// Skips spaces first, then the word: in "one two", 7 leads to 4 and 4 leads to 0. Only the
    /// space parts words.
    /// </summary>
    private int WordBefore(int at)
    {
        while (at > 0 && value[at - 1] == ' ') at--;
        while (at > 0 && value[at - 1] != ' ') at--;
        return at;
    }

    private int WordAfter(int at)
    {
        while (at < value.Length && value[at] != ' ') at++;
        while (at < value.Length && value[at] == ' ') at++;
        return at;
    }
}
