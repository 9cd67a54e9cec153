using System.Collections;

namespace Kr.VisualFx;

/// <summary>Owns light, weather and effects.</summary>
public partial class KrVisualFxSystem : KrManager<KrVisualFxSystem>
{
    public enum DayOrNight { None = 0, Day = 1, Night = 2, DayAndNight = 3 }

    public enum CubeMapAreas { EVOI = 0, VehicleHall = 1 }

    public static readonly KrLightmapArray lightMapArray = new();

    public KrParticlePool? particlePool;
    public KrWind? wind;

    /// <summary>Draws chosen parts in strong colours.</summary>
    public KrMachineComponentHighlight? componentHighlight;

    public DayOrNight IsDayOrNight => DayOrNight.Day;

    public override IEnumerator Init()
    {
        if (particlePool) particlePool.Init();
        yield return null;
    }

    public void ActivateComponentHighlighting() { }

    public void RegisterComponentHighlightMesh(MeshRenderer? mesh, KrHighlightControl.HighlightColor color) { }

    public void RegisterComponentHighlightMesh(Mesh mesh, Matrix4x4 matrix, KrHighlightControl.HighlightColor color) { }

    /// <summary>What shines back from smooth surfaces there.</summary>
    public Texture? GetCubeMap(CubeMapAreas area) => null;
}
