using System.Collections;

namespace Kr.VisualFx;

public partial class KrVisualFxSystem
{
    public const int CUBEMAP_RESOLUTION = 64;

    /// <summary>Where the surroundings in the garage are among the resources.</summary>
    public string vehicleHallCubemapResourcePath = "";

    private readonly Reflections reflections;

    /// <summary>Reflections for smooth surfaces in an area.</summary>
    public Texture? GetCubeMap(CubeMapAreas area) => reflections.Of(area);

    /// <summary>Draws one side of the surroundings: +x, -x, +y, -y, +z, -z.</summary>
    [Unused] public void RenderCubemap(int face) => reflections.Draw(face);

    /// <summary>All six sides, one in each frame.</summary>
    public void RenderAllCubemaps() => StartRoutine(RenderInitialCubemaps());

    public IEnumerator RenderInitialCubemaps() => reflections.DrawAll();
}
