namespace Kr.VisualFx;

/// <summary>Gives a thing that belongs to no tile the light map of the place where it stands, for as long as it is active.</summary>
[Unused]
public sealed class KrSimpleLightMapSetter : Component
{
    /// <summary>The map of the whole world will do.</summary>
    public bool useGlobalLM;

    protected override void OnEnable()
    {
        if (!KrVisualFxSystem.Instance)
        {
            Log.Error("VisualFX System is not initialized. Can't set lightmap", Object);
            return;
        }
        MeshRenderer? renderer = Get<MeshRenderer>();
        if (!renderer) return;
        KrVisualFxSystem.BindLightMap(renderer, Transform.Position.GetTilePosition(), useGlobalLM);
    }

    protected override void OnDisable()
    {
        MeshRenderer? renderer = Get<MeshRenderer>();
        if (renderer) renderer.Values = null;
    }
}
