namespace Kr.Engine;

public enum TypedKind { Any, WholeNumber, DecimalNumber, Password }

/// <summary>A text that the player types.</summary>
public class InputField : Selectable, IPointerClickHook, ISubmitHook, IUpdateSelectedHook, IPotentialDragHook, IDragHook
{
    public string Value { get; set; } = "";

    /// <summary>Shows what was typed.</summary>
    public Text? Label { get; set; }

    /// <summary>Shown while nothing is typed.</summary>
    public Graphic? Placeholder { get; set; }

    public TypedKind Kind { get; set; }

    public bool IsMultiLine { get; set; }

    /// <summary>0 for no limit.</summary>
    public int CharacterLimit { get; set; }

    /// <summary>Given the text so far, the place and the character typed; gives the character to take, or '\0' to refuse it.</summary>
    public Func<string, int, char, char>? Validate { get; set; }

    public Signal<string> Changed { get; set; } = new();

    /// <summary>Typing has ended: by Enter, by Escape, which brings the old text back, or because something else was selected.</summary>
    public Signal<string> Ended { get; set; } = new();

    /// <summary>Keys go to this field.</summary>
    public bool IsFocused => throw new NotImplementedException();

    public void SetQuietly(string value) => throw new NotImplementedException();

    public void Focus() => throw new NotImplementedException();

    public void Unfocus() => throw new NotImplementedException();

    public virtual void OnPointerClick(PointerEvent e) => throw new NotImplementedException();

    public virtual void OnSubmit(UiEvent e) => throw new NotImplementedException();

    public virtual void OnUpdateSelected(UiEvent e) => throw new NotImplementedException();

    public virtual void OnPotentialDrag(PointerEvent e) => throw new NotImplementedException();

    public virtual void OnDrag(PointerEvent e) => throw new NotImplementedException();
}
