namespace Kr.UI;

/// <summary>The texts and pictures of one item, for whoever fills it.</summary>
[Unused]
public sealed class KrUIImangeAndTextWrapper : Component
{
    public KrUIText[] text = [];
    public Image[] images = [];
}
