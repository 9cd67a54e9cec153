namespace Kr.UI;

/// <summary>What the player sees first: the game's name, then the companies.</summary>
public partial class KrUIStartMenu : KrUIMenu
{
    public static KrUIStartMenu Create() => NewCanvas("Start menu", KrUILayer.Menu).Add<KrUIStartMenu>();

    public override void InitMenu() { }
}
