namespace Kr.Engine;

public enum TypedKind { Any, WholeNumber, DecimalNumber, Password }

/// <summary>A text that the player types.</summary>
public partial class InputField : Selectable, IPointerClickHook, ISubmitHook, IUpdateSelectedHook, IPotentialDragHook, IDragHook
{
    private string value = "", valueBefore = "";
    private int caret, anchor;

    /// <summary>Setting another text tells the listeners.</summary>
    public string Value { get => value; set => SetValue(value ?? "", tells: true); }

    /// <summary>Shows what was typed.</summary>
    public Text? Label
    {
        get;
        set
        {
            field = value;
            ShowValue();
        }
    }

    /// <summary>Shown while nothing is typed.</summary>
    public Graphic? Placeholder
    {
        get;
        set
        {
            field = value;
            ShowValue();
        }
    }

    public TypedKind Kind
    {
        get;
        set
        {
            field = value;
            ShowValue();
        }
    }

    public bool IsMultiLine { get; set; }

    /// <summary>0 for no limit.</summary>
    public int CharacterLimit { get; set; }

    /// <summary>Given the text so far, the place and the character typed; gives the character to take, or '\0' to refuse it.</summary>
    public Func<string, int, char, char>? Validate { get; set; }

    public Signal<string> Changed { get; set; } = new();

    /// <summary>Typing has ended: by Enter, by Escape, which brings the old text back, or because something else was selected.</summary>
    public Signal<string> Ended { get; set; } = new();

    /// <summary>Lets the player type who presses a field with a gamepad. Without it the field only takes keys.</summary>
    public static Action<InputField>? TypesWithGamepad { get; set; }

    /// <summary>Keys go to this field.</summary>
    public bool IsFocused { get; private set; }

    public void SetQuietly(string value) => SetValue(value, tells: false);

    private void SetValue(string wanted, bool tells)
    {
        if (CharacterLimit > 0 && wanted.Length > CharacterLimit) wanted = wanted[..CharacterLimit];
        bool isNew = wanted != value;
        value = wanted;
        caret = Math.Min(caret, value.Length);
        anchor = Math.Min(anchor, value.Length);
        ShowValue();
        if (isNew && tells) Changed.Invoke(value);
    }

    private void ShowValue()
    {
        if (Label != null) Label.Content = Kind == TypedKind.Password ? new string('•', value.Length) : value;
        if (Placeholder != null) Placeholder.Enabled = value.Length == 0;
        ShowCaret();
    }

    /// <summary>Begins typing; the whole text is marked.</summary>
    public void Focus()
    {
        if (IsFocused || !IsActiveAndEnabled || !IsInteractable) return;
        EventSystem? system = EventSystem.Current;
        if (system && !system.IsSelecting && system.Selected != Object)
        {
            system.Select(Object); // which calls this again
            return;
        }
        IsFocused = true;
        Keyboard.IsTyping = true;
        valueBefore = value;
        if (Label != null) Label.IsRich = false;
        anchor = 0;
        caret = value.Length;
        ShowCaret();
    }

    /// <summary>Ends typing.</summary>
    public void Unfocus()
    {
        if (!IsFocused) return;
        IsFocused = false;
        Keyboard.IsTyping = false;
        anchor = caret;
        ShowCaret();
        Ended.Invoke(value);
    }

    public override void OnSelect(UiEvent e)
    {
        base.OnSelect(e);
        Focus();
    }

    public override void OnDeselect(UiEvent e)
    {
        Unfocus();
        base.OnDeselect(e);
    }

    public virtual void OnPointerClick(PointerEvent e) => Focus();

    public virtual void OnSubmit(UiEvent e)
    {
        e.Use();
        if (EventSystem.Device == UsedDevice.Gamepad && TypesWithGamepad is not null) TypesWithGamepad(this);
        else Focus();
    }

    protected internal override void OnDisable()
    {
        Unfocus();
        base.OnDisable();
    }
}
