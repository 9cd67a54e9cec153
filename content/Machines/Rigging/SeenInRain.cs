using Kr.VisualFx;

namespace Kr.Content.Machines;

/// <summary>Drops on a windscreen, which are there while it rains.</summary>
internal sealed class SeenInRain : Component, IFrameHook
{
    private const float Least = 0.05f;

    public MeshRenderer drops = null!;

    public void OnFrame() => drops.Enabled = KrVisualFxSystem.Instance && KrVisualFxSystem.Instance.rain.intensity > Least;
}
