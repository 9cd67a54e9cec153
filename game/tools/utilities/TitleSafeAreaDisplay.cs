using Kr;
using Kr.Engine;
using Kr.UI;

/// <summary>Put on a camera, marks the outer part of the picture, which some television screens cut off.</summary>
public sealed class TitleSafeAreaDisplay : Component
{
    /// <summary>The share of the picture on each side.</summary>
    private const float Border = 0.05f;

    /// <summary>How opaque the bars are.</summary>
    public float alpha = 0.5f;

    private SceneObject? bars;

    protected override void OnEnable()
    {
        bars = KrUIRootElement.NewCanvas("Title-safe area", KrUILayer.Debug);
        AddBar(new(0, 1 - Border), Vector2.One);
        AddBar(Vector2.Zero, new(1, Border));
        AddBar(new(0, Border), new(Border, 1 - Border));
        AddBar(new(1 - Border, Border), new(1, 1 - Border));
    }

    protected override void OnDisable()
    {
        if (bars) bars!.Destroy();
        bars = null;
    }

    private void AddBar(Vector2 low, Vector2 high)
    {
        SceneObject bar = UiRect.Create("Bar", bars);
        bar.UiRect.Stretch();
        bar.UiRect.AnchorMin = low;
        bar.UiRect.AnchorMax = high;
        bar.Add<Image>(image =>
        {
            image.Color = new Color(1, 0, 0, alpha);
            image.IsPointerTarget = false;
        });
    }
}
