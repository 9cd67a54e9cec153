namespace Kr.VisualFx;

/// <summary>
/// Lets the waves of a water surface run. Two pictures of them take turns, each for a short way, so that the wind may turn and freshen
/// without the waves racing off.
/// </summary>
public sealed class KrWater : KrBehaviour, IFrameHook
{
    private const float HalfWay = 0.5f;

    private static readonly ShaderValue scrollTime = "scrollTime";

    /// <summary>How often in a second each picture begins anew.</summary>
    public float scrollSpeed = 1;

    private readonly ShaderValues block = new();

    /// <summary>How far each picture has come, from 0 to 1.</summary>
    private float scrollTime0, scrollTime1 = HalfWay;

    protected override void OnCreate()
    {
        base.OnCreate();
        MeshRenderer? surface = Object.Get<MeshRenderer>();
        if (surface) surface.Values = block;
        else Log.Error("No renderer found on " + Object.Name, Object);
    }

    void IFrameHook.OnFrame()
    {
        scrollTime0 += Clock.Delta * scrollSpeed;
        if (scrollTime0 > 1) scrollTime0 = 0;
        scrollTime1 = scrollTime0 + HalfWay;
        if (scrollTime1 > 1) scrollTime1--;
        block.Set(scrollTime, new Vector4(scrollTime0, scrollTime1, 0, 0));
    }
}
