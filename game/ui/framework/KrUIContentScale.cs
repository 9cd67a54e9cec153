namespace Kr.UI;

/// <summary>Makes a box as high as its text, up to a limit.</summary>
[Unused]
public sealed class KrUIContentScale : UiComponent, IFrameHook
{
    public KrUIText content = null!;
    public LayoutElement layoutElement = null!;
    public float topPadding = 32, botPadding = 32, maxHeight = 300;

    public void OnFrame()
    {
        float height = content.UiRect.Height;
        layoutElement.PreferredHeight = height >= maxHeight ? maxHeight : height + topPadding + botPadding;
    }
}
