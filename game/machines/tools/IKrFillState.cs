using Kr.Scene.Terrain;

namespace Kr.MachineSystem;

/// <summary>Something that holds loose material: a bucket, a bed, a drum.</summary>
public partial interface IKrFillState
{
    /// <summary>0 to 1.</summary>
    float FillState { get; set; }

    /// <summary>Cubic metres.</summary>
    float MaxFillAmount { get; }

    double CurrentFillAmount { get; set; }

    /// <summary>The portion in which it gives material away: cubic metres that one metre of height on one texel stands for.</summary>
    float VertexVolume { get; }

    /// <summary>NONE when empty. Not every holder takes another one.</summary>
    GroundType ContainedMaterial { get; set; }

    bool ShowInHUD { get; }

    SceneObject SceneObject { get; }
}
