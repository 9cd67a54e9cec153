namespace Kr.Engine;

/// <summary>A switch, or one of several choices when it belongs to a group.</summary>
public class Toggle : Selectable, IPointerClickHook, ISubmitHook
{
    private bool isOn;
    private ToggleGroup? group;
    private Graphic? mark;

    /// <summary>Setting another value tells the listeners.</summary>
    public bool IsOn { get => isOn; set => Set(value, tells: true); }

    public ToggleGroup? Group
    {
        get => group;
        set
        {
            if (group == value) return;
            if (group) group.Remove(this);
            group = value;
            if (group) group.Add(this);
        }
    }

    /// <summary>Shown while the toggle is on.</summary>
    public Graphic? Mark
    {
        get => mark;
        set
        {
            mark = value;
            ShowMark();
        }
    }

    public Signal<bool> Changed { get; set; } = new();

    /// <summary>For whoever draws the toggle: told of quiet changes, too.</summary>
    public Signal<bool> Shown { get; } = new();

    public void SetQuietly(bool on) => Set(on, tells: false);

    private void Set(bool on, bool tells)
    {
        if (isOn == on || !on && group != null && !group.MayBeOff(this)) return;
        isOn = on;
        if (on && group != null) group.SwitchOthersOff(this, tells);
        ShowMark();
        if (tells) Changed.Invoke(on);
    }

    /// <summary>Called by the group when another toggle has been switched on.</summary>
    internal void SwitchOff(bool tells)
    {
        if (!isOn) return;
        isOn = false;
        ShowMark();
        if (tells) Changed.Invoke(false);
    }

    private void ShowMark()
    {
        if (mark != null) mark.Object.SetActive(isOn);
        Shown.Invoke(isOn);
    }

    public virtual void OnPointerClick(PointerEvent e)
    {
        if (e.Button == PointerButton.Left) Flip();
    }

    public virtual void OnSubmit(UiEvent e)
    {
        e.Use();
        Flip();
    }

    private void Flip()
    {
        if (IsActiveAndEnabled && IsInteractable) IsOn = !isOn;
    }

    protected internal override void OnDestroy()
    {
        if (group) group.Remove(this);
        base.OnDestroy();
    }
}
