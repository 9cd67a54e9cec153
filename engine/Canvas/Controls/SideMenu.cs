namespace Kr.Engine;

/// <summary>
/// A menu that stands beside a page. Keys never cross its edge up or down, and to the side only from the last control on that side.
/// </summary>
public sealed class SideMenu : UiComponent;
