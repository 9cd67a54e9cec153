namespace Kr.UI;

/// <summary>Stands while the game gets ready: only the picture behind it is seen.</summary>
public sealed class KrUIStartScreenLoading : KrUIScreen
{
    public override void InitScreen() { }

    public override void FillScreen() { }
}
