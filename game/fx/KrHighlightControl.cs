namespace Kr.VisualFx;

/// <summary>Shows the player what can be chosen nearby.</summary>
public partial class KrHighlightControl : KrBehaviour
{
    public enum HighlightColor { Yellow = 0, Red = 1, Green = 2, Blue = 3, ClearArea = 4 }
}
