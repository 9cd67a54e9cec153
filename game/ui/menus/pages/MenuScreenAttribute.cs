using static Kr.UI.KrUIScreen;

namespace Kr.UI;

/// <summary>Stands in the file of a screen and puts it into its menu: nothing else names the screen.</summary>
[AttributeUsage(AttributeTargets.Assembly, AllowMultiple = true)]
public abstract class MenuScreenAttribute(Type menu, ScreenType screen, ScreenType above) : Attribute
{
    protected abstract KrUIScreen AddTo(KrUIMenu menu);

    /// <summary>Adds all screens of a menu that is just being built, and tells each which one lies above it.</summary>
    internal static void AddScreens(KrUIMenu menu)
    {
        var added = new Dictionary<ScreenType, KrUIScreen>();
        MenuScreenAttribute[] own = [.. typeof(MenuScreenAttribute).Assembly.GetCustomAttributes(typeof(MenuScreenAttribute),
            inherit: false)
            .Cast<MenuScreenAttribute>().Where(entry => entry.IsFor(menu)).OrderBy(static entry => entry.Screen)];
        foreach (MenuScreenAttribute entry in own) added.Add(entry.Screen, entry.AddTo(menu));
        foreach (MenuScreenAttribute entry in own)
            if (entry.Above != ScreenType.None) added[entry.Screen].PreviousScreen = added[entry.Above];
    }

    protected ScreenType Screen => screen;

    private ScreenType Above => above;

    private bool IsFor(KrUIMenu opened) => opened.GetType() == menu;
}

/// <inheritdoc/>
/// <param name="screen">The number by which others open it.</param>
/// <param name="above">The screen to which the player returns from it.</param>
public sealed class MenuScreenAttribute<TMenu, TScreen>(ScreenType screen, ScreenType above = ScreenType.None)
    : MenuScreenAttribute(typeof(TMenu), screen, above)
    where TMenu : KrUIMenu
    where TScreen : KrUIScreen, new()
{
    protected override KrUIScreen AddTo(KrUIMenu menu) => menu.AddScreen<TScreen>(Screen);
}
