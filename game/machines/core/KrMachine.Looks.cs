using System.Collections;
using Kr.Shading;
using Kr.VisualFx;

namespace Kr.MachineSystem;

// Cameras, reflections, baked light, and hiding under the map.
public abstract partial class KrMachine
{
    private readonly List<MeshRenderer> hiddenUnderMap = [];

    /// <summary>Views of the machine by the state for which they are made.</summary>
    public Dictionary<KrMachineState, List<KrCameraTarget>> CameraTargets { get; private set; } = [];

    /// <summary>The view that the player chose last, or had when he left the machine.</summary>
    public KrCameraTarget? LastActiveCameraTarget { get; internal set; }

    protected virtual void InitCameraTargets()
    {
        bool isRecorded = KrAdministration.DevelopmentBuild && KrAdministration.IsCaptureMode;
        if (isRecorded && machineController && MachineType is not (KrMachineType.Stationary or KrMachineType.Trailer))
        {
            AddFreeCamera(KrMachineState.Drive);
            AddFreeCamera(KrMachineState.Function1);
        }
        CameraTargets = Object.GetAllInChildren<KrCameraTarget>()
            .GroupBy(static target => target.machineState)
            .ToDictionary(static state => state.Key,
                static state => state.Order(Comparer<KrCameraTarget>.Create(KrCameraTarget.Compare)).ToList());
    }

    private void AddFreeCamera(KrMachineState state)
    {
        KrCameraTargetFree view = machineController!.Object.Add<KrCameraTargetFree>();
        view.machine = this;
        view.forwardTarget = machineController.Transform;
        view.InitData(state);
    }

    public void SetCubemap(bool value)
    {
        if (value && KrVisualFxSystem.Instance)
            StartRoutine(SetCubemapNextFrame(KrVisualFxSystem.Instance.GetCubeMap(KrVisualFxSystem.CubeMapAreas.EVOI)));
    }

    public IEnumerator SetCubemapNextFrame(Texture? map)
    {
        yield return Wait.EndOfFrame;
        yield return Wait.EndOfFrame;
        foreach (Material material in materials) material.Values.Set(KrStandardShader.CubeMapID, map);
    }

    /// <summary>The light maps have been laid out anew.</summary>
    public void OnLightMapUpdate()
    {
        foreach (Material material in materials) SetLightMap(material);
    }

    private static void SetLightMap(Material material)
    {
        material.Values.Set(KrStandardShader.LightmapID, KrVisualFxSystem.lightMapArray.lightMapTextureArray);
        material.Values.Set(KrStandardShader.GlobalLightmapFloatID, KrStandardShader.GetGlobalLightmapFloat(false, 0, 0));
    }

    /// <summary>Hides what is visible of the machine while the map is open, and shows just that again.</summary>
    public void SetMapModeActive(bool value)
    {
        if (value)
        {
            hiddenUnderMap.Clear();
            hiddenUnderMap.AddRange(Object.GetAllInChildren<MeshRenderer>().Where(static renderer => renderer.Enabled));
        }
        foreach (MeshRenderer renderer in hiddenUnderMap)
            if (renderer) renderer.Enabled = !value;
        if (!value) hiddenUnderMap.Clear();
    }
}
