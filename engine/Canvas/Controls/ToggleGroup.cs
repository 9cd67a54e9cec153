namespace Kr.Engine;

/// <summary>A set of toggles of which only one is on.</summary>
public sealed class ToggleGroup : UiComponent
{
    private readonly List<Toggle> toggles = [];

    /// <summary>All toggles may be off: a click on the one that is on switches it off.</summary>
    public bool AllowsNone { get; set; }

    /// <summary>The first active toggle that is on, or null.</summary>
    public Toggle? FirstOn => toggles.Find(static t => t.IsOn && t.IsActiveAndEnabled);

    public IReadOnlyList<Toggle> Toggles => toggles;

    internal void Add(Toggle toggle)
    {
        toggles.Add(toggle);
        if (toggle.IsOn) SwitchOthersOff(toggle, tells: false);
    }

    internal void Remove(Toggle toggle) => toggles.Remove(toggle);

    internal bool MayBeOff(Toggle toggle) => AllowsNone || toggles.Exists(t => t != toggle && t.IsOn);

    internal void SwitchOthersOff(Toggle on, bool tells)
    {
        foreach (Toggle toggle in toggles.ToArray()) if (toggle != on) toggle.SwitchOff(tells);
    }
}
