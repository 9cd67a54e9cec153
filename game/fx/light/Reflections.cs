using System.Collections;
using Kr.MachineSystem;
using Kr.Shading;

namespace Kr.VisualFx;

/// <summary>What paint, chrome and panes mirror: the things round the player's machine, and in the garage its lamps.</summary>
internal sealed class Reflections(KrVisualFxSystem system)
{
    private const int Resolution = KrVisualFxSystem.CUBEMAP_RESOLUTION;

    /// <summary>Seconds until the next face is drawn while the machine stands.</summary>
    private const float FaceInterval = 10;

    /// <summary>Square metres after which the next face is drawn at once, and all of them.</summary>
    private const float SqrFaceDistance = 600, SqrLeap = 10000;

    /// <summary>Metres: of the camera over the machine, how far it sees, and where its pictures are mirrored.</summary>
    private const float CameraHeight = 3, CameraRange = 110, MirroredWithin = 34, MirroredEverywhere = 1e6f;

    private static readonly ShaderValue placeId = "_CubeMapPlace";

    private RenderTexture? ingameCubeMap;
    private Texture? vehicleHallCubemap;
    private Camera? cubemapCamera;
    private Vector3 cubeMapCamPos, lastMachinePos;
    private int cubeMapFaceCounter;
    private float cubeMapTimer;
    private bool drawsAll, lastComplexLighting, wasInHall;

    /// <summary>The coarsest pictures mirror nothing.</summary>
    private static bool cantRenderToCubemap => PictureSettings.ShaderDetail == 0;

    /// <summary>Reflections for smooth surfaces in an area.</summary>
    public Texture? Of(KrVisualFxSystem.CubeMapAreas area)
    {
        if (area == KrVisualFxSystem.CubeMapAreas.EVOI) return ingameCubeMap;
        if (vehicleHallCubemap is null && system.vehicleHallCubemapResourcePath.Length > 0)
            vehicleHallCubemap = Resources.Load<Texture>(system.vehicleHallCubemapResourcePath);
        return vehicleHallCubemap;
    }

    /// <summary>Draws one side of the surroundings: +x, -x, +y, -y, +z, -z.</summary>
    public void Draw(int face)
    {
        KrMachine? machine = KrMachineManager.CurrentMachine;
        if (cantRenderToCubemap || !KrAdministration.GameStarted || !machine || !system.useComplexLighting) return;
        lastMachinePos = machine.GetPosition();
        cubeMapCamPos = lastMachinePos + new Vector3(0, CameraHeight, 0);
        if (!cubemapCamera) cubemapCamera = MakeCubemapCamera();
        cubemapCamera.Transform.Position = cubeMapCamPos;
        cubemapCamera.Render(face);
        ShowSurroundings(isHall: false);
    }

    /// <summary>All six sides, one in each frame.</summary>
    public IEnumerator DrawAll()
    {
        drawsAll = true;
        for (int face = 0; face < 6; face++)
        {
            Draw(face);
            yield return null;
        }
        drawsAll = false;
    }

    public void Update(float time)
    {
        if (wasInHall != KrAdministration.VehicleHallActive)
        {
            wasInHall = KrAdministration.VehicleHallActive;
            ShowSurroundings(wasInHall);
            KrVisualFxSystem.SetLutTexture(wasInHall);
        }
        if (KrAdministration.GameLoading) lastComplexLighting = false; // elsewhere everything looks different
        if (!KrAdministration.GameStarted || KrAdministration.GameLoading || drawsAll || wasInHall
            || ShaderGlobals.IsEnabled("USE_BW_RENDERING")) return;
        if (system.useComplexLighting != lastComplexLighting && system.useComplexLighting) system.RenderAllCubemaps();
        lastComplexLighting = system.useComplexLighting;
        KrMachine? machine = KrMachineManager.CurrentMachine;
        if (!system.useComplexLighting || drawsAll || !machine) return;
        cubeMapTimer += time;
        float moved = Vector3.DistanceSquared(machine.GetPosition(), lastMachinePos);
        if (moved > SqrLeap)
        {
            system.RenderAllCubemaps(); // a single new side would show another street than the rest
            return;
        }
        if (cubeMapTimer <= FaceInterval && moved <= SqrFaceDistance) return;
        cubeMapFaceCounter = (cubeMapFaceCounter + 1) % 6;
        Draw(cubeMapFaceCounter);
        cubeMapTimer = 0;
    }

    private void ShowSurroundings(bool isHall)
    {
        Texture? map = Of(isHall ? KrVisualFxSystem.CubeMapAreas.VehicleHall : KrVisualFxSystem.CubeMapAreas.EVOI);
        ShaderGlobals.Values.Set(KrStandardShader.CubeMapID, map);
        float reach = !map ? 0 : isHall ? MirroredEverywhere : MirroredWithin;
        ShaderGlobals.Values.Set(placeId, new Vector4(cubeMapCamPos, reach));
    }

    /// <summary>It sees no sky, since that is mirrored as it is at the moment, and no machines: they would mirror themselves.</summary>
    private Camera MakeCubemapCamera()
    {
        ingameCubeMap = new RenderTexture(Resolution, Resolution, mips: true, TextureShape.Cube) { Name = "Surroundings" };
        return new SceneObject("Surroundings camera", system.Object).Add<Camera>(camera =>
        {
            camera.Enabled = false;
            camera.Target = ingameCubeMap;
            camera.Background = Background.Color;
            camera.BackgroundColor = new Color(0, 0, 0, 0);
            camera.Near = 0.3f;
            camera.Far = CameraRange;
            camera.ShowsShadows = false;
            camera.LayerMask = ~(uint)KrLayerManager.MachineLayers;
        });
    }
}
