using System.Collections;
using Kr.MachineSystem;
using Kr.Shading;

namespace Kr.VisualFx;

// What paint, chrome and panes mirror: the things round the player's machine, and in the vehicle hall its lamps.
public partial class KrVisualFxSystem
{
    public const int CUBEMAP_RESOLUTION = 64;

    /// <summary>Seconds until the next face is drawn while the machine stands, and square metres after which it is drawn at once.</summary>
    private const float FACE_INTERVAL = 10, SQR_FACE_DISTANCE = 600;

    /// <summary>Metres: of the camera over the machine, how far it sees, and where its pictures are mirrored.</summary>
    private const float CAMERA_HEIGHT = 3, CAMERA_RANGE = 110, MIRRORED_WITHIN = 34, MIRRORED_EVERYWHERE = 1e6f;

    private static readonly ShaderValue placeId = "_CubeMapPlace";

    /// <summary>Where the surroundings in the vehicle hall are among the resources.</summary>
    public string vehicleHallCubemapResourcePath = "";

    private RenderTexture? ingameCubeMap;
    private Texture? vehicleHallCubemap;
    private Camera? cubemapCamera;
    private Vector3 cubeMapCamPos, lastMachinePos;
    private int cubeMapFaceCounter;
    private float cubeMapTimer;
    private bool renderInitialCubemaps, lastComplexLighting, wasInHall;

    /// <summary>The coarsest pictures mirror nothing.</summary>
    private static bool cantRenderToCubemap => PictureSettings.ShaderDetail == 0;

    /// <summary>Reflections for smooth surfaces in an area.</summary>
    public Texture? GetCubeMap(CubeMapAreas area)
    {
        if (area == CubeMapAreas.EVOI) return ingameCubeMap;
        if (vehicleHallCubemap is null && vehicleHallCubemapResourcePath.Length > 0)
            vehicleHallCubemap = Resources.Load<Texture>(vehicleHallCubemapResourcePath);
        return vehicleHallCubemap;
    }

    /// <summary>Draws one side of the surroundings: +x, -x, +y, -y, +z, -z.</summary>
    public void RenderCubemap(int face)
    {
        KrMachine? machine = KrMachineManager.CurrentMachine;
        if (cantRenderToCubemap || !KrAdministration.GameStarted || !machine || !useComplexLighting) return;
        lastMachinePos = machine.GetPosition();
        cubeMapCamPos = lastMachinePos + new Vector3(0, CAMERA_HEIGHT, 0);
        if (!cubemapCamera) cubemapCamera = MakeCubemapCamera();
        cubemapCamera.Transform.Position = cubeMapCamPos;
        cubemapCamera.Render(face);
        ShowSurroundings(isHall: false);
    }

    /// <summary>All six sides, one in each frame.</summary>
    public void RenderAllCubemaps() => StartRoutine(RenderInitialCubemaps());

    public IEnumerator RenderInitialCubemaps()
    {
        renderInitialCubemaps = true;
        for (int face = 0; face < 6; face++)
        {
            RenderCubemap(face);
            yield return null;
        }
        renderInitialCubemaps = false;
    }

    private void UpdateCubeMaps(float time)
    {
        if (wasInHall != KrAdministration.VehicleHallActive)
        {
            wasInHall = KrAdministration.VehicleHallActive;
            ShowSurroundings(wasInHall);
            SetLutTexture(wasInHall);
        }
        if (KrAdministration.GameLoading) lastComplexLighting = false; // elsewhere everything looks different
        if (!KrAdministration.GameStarted || KrAdministration.GameLoading || renderInitialCubemaps || wasInHall
            || ShaderGlobals.IsEnabled("USE_BW_RENDERING")) return;
        if (useComplexLighting != lastComplexLighting && useComplexLighting) RenderAllCubemaps();
        lastComplexLighting = useComplexLighting;
        KrMachine? machine = KrMachineManager.CurrentMachine;
        if (!useComplexLighting || renderInitialCubemaps || !machine) return;
        cubeMapTimer += time;
        if (cubeMapTimer <= FACE_INTERVAL && Vector3.DistanceSquared(machine.GetPosition(), lastMachinePos) <= SQR_FACE_DISTANCE) return;
        cubeMapFaceCounter = (cubeMapFaceCounter + 1) % 6;
        RenderCubemap(cubeMapFaceCounter);
        cubeMapTimer = 0;
    }

    private void ShowSurroundings(bool isHall)
    {
        Texture? map = GetCubeMap(isHall ? CubeMapAreas.VehicleHall : CubeMapAreas.EVOI);
        ShaderGlobals.Values.Set(KrStandardShader.CubeMapID, map);
        float reach = !map ? 0 : isHall ? MIRRORED_EVERYWHERE : MIRRORED_WITHIN;
        ShaderGlobals.Values.Set(placeId, new Vector4(cubeMapCamPos, reach));
    }

    /// <summary>It sees no sky, since that is mirrored as it is at the moment, and no machines: they would mirror themselves.</summary>
    private Camera MakeCubemapCamera()
    {
        ingameCubeMap = new RenderTexture(CUBEMAP_RESOLUTION, CUBEMAP_RESOLUTION, mips: true, TextureShape.Cube) { Name = "Surroundings" };
        return new SceneObject("Surroundings camera", Object).Add<Camera>(camera =>
        {
            camera.Enabled = false;
            camera.Target = ingameCubeMap;
            camera.Background = Background.Color;
            camera.BackgroundColor = new Color(0, 0, 0, 0);
            camera.Near = 0.3f;
            camera.Far = CAMERA_RANGE;
            camera.ShowsShadows = false;
            camera.LayerMask = ~(uint)KrLayerManager.MachineLayers;
        });
    }
}
