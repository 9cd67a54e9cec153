namespace Kr.Engine;

/// <summary>Of its toggles only one is on.</summary>
public sealed class ToggleGroup : UiComponent
{
    /// <summary>The one that is on may be switched off.</summary>
    public bool AllowsNone { get; set; }

    /// <summary>The first toggle that is on, or null.</summary>
    public Toggle? FirstOn => throw new NotImplementedException();

    public IReadOnlyList<Toggle> Toggles => throw new NotImplementedException();

    public void SwitchAllOff() => throw new NotImplementedException();
}
