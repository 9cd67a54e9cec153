namespace Kr.UI;

/// <summary>A layout that leaves its children where their builder has put them, as round a circle.</summary>
[Unused]
public sealed class KrUIRadialLayout : UiComponent;
