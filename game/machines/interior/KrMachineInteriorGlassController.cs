/*
 * Switches the look of a cab's windows while the player sits inside, and restores it afterwards.
 * Init checks the setup and remembers the original materials, so it has to run before Activate and
 * Deactivate, which frame each stay in the cockpit. In between, currentMode records which mode is
 * applied, and a change of the quality settings undoes that mode before it applies the next. The
 * cube map loads in the background, and isLoadingCubeMap tells a late arrival whether it is still
 * wanted.
 */
using System.Collections;
using Kr.Shading;
using static Kr.KrQualitySettings;

namespace Kr.MachineSystem;

/// <summary>The windows of a cab as seen from its seat: they mirror what is inside, are plain, or are left out.</summary>
public sealed class KrMachineInteriorGlassController
{
    public enum Mode { CubeMap = 0, Basic = 1, Off = 2 }

    public const string CUBE_MAP_BASE_PATH = "KrVehiclesInteriorCubeMap/";

    private static readonly ShaderValue hasCubeMap = "hasCubeMap";

    public bool hasNoWindows;
    public MeshRenderer[] glassRenderer = [];

    /// <summary>Put on all windows while the player sits inside.</summary>
    public Material? glassMaterial;

    public string cubeMapShader = "", basicShader = "";

    /// <summary>Tells two cabs of one machine apart.</summary>
    public string addition = "";

    private Mode currentMode;
    private bool hasValidSetup = true, isLoadingCubeMap;
    /// <summary>
    /// Same order as glassRenderer: the material at an index belongs to the window at that index.
    /// </summary>
    private Material?[] originalMaterials = [];
    private KrMachine.MachineID machineId;
    private Texture? loadedCubeMap;

    public void Init(KrMachine machine)
    {
        machineId = machine.data.machineID;
        hasValidSetup = CheckSetup();
        if (hasValidSetup) originalMaterials = Array.ConvertAll(glassRenderer, static window => window.Material);
    }

    /// <summary>
    /// A cab marked as windowless passes without any other check. All others need both shaders, the
    /// material and at least one window, with none missing; LoadCubeMap relies on that when it uses
    /// the first window.
    /// </summary>
    private bool CheckSetup() => hasNoWindows
        || basicShader.Length > 0 && cubeMapShader.Length > 0 && glassMaterial && glassRenderer.Length > 0
        && Array.TrueForAll(glassRenderer, static window => window);

    public void Activate()
    {
        if (!hasValidSetup || hasNoWindows) return;
        onQualitySettingsChanged += OnQualitySettingChanged;
        currentMode = GetModeFromSettings();
        Activate(currentMode);
        foreach (MeshRenderer window in glassRenderer) window.Material = glassMaterial!;
    }

    public void Deactivate()
    {
        if (!hasValidSetup || hasNoWindows) return;
        onQualitySettingsChanged -= OnQualitySettingChanged;
        // Undoes the mode that was applied last, which may differ from the one at entry if the
        // settings changed meanwhile.
        Deactivate(currentMode);
        for (int i = 0; i < originalMaterials.Length && i < glassRenderer.Length; i++)
            if (glassRenderer[i]) glassRenderer[i].Material = originalMaterials[i]!;
    }

    public static Mode GetModeFromSettings()
    {
        KrGraphicSettings level = CurrentSettings;
        // A device with little memory gets Basic even at High, and so never loads the cube map
        // through this path.
        if (level == KrGraphicSettings.High && KrDeviceSpecs.isLowMemoryDevice) level = KrGraphicSettings.Medium;
        return level switch { KrGraphicSettings.High => Mode.CubeMap, KrGraphicSettings.Medium => Mode.Basic, _ => Mode.Off };
    }

    private void Activate(Mode mode)
    {
        switch (mode)
        {
            case Mode.CubeMap:
                glassMaterial!.Shader = cubeMapShader;
                LoadCubeMap();
                break;
            case Mode.Basic: glassMaterial!.Shader = basicShader; break;
            case Mode.Off: SetRendererActive(false); break;
            default: throw new ArgumentOutOfRangeException(nameof(mode));
        }
    }

    private void Deactivate(Mode mode)
    {
        switch (mode)
        {
            case Mode.CubeMap: UnloadCubeMap(); break;
            // Basic set only the shader, which Activate replaces when CubeMap or Basic follows, so
            // there is nothing to undo.
            case Mode.Basic: break;
            case Mode.Off: SetRendererActive(true); break;
            default: throw new ArgumentOutOfRangeException(nameof(mode));
        }
    }

    private void SetRendererActive(bool state)
    {
        foreach (MeshRenderer window in glassRenderer) if (window) window.Enabled = state;
    }

    public static string GetCubeMapPath(KrMachine.MachineID id, string addition) => $"{CUBE_MAP_BASE_PATH}{id}{addition}_CubeMap";

    private void LoadCubeMap()
    {
        if (isLoadingCubeMap) return;
        isLoadingCubeMap = true;
        string path = GetCubeMapPath(machineId, addition);
        // This class is no component and cannot run a routine itself, so the first window runs it.
        glassRenderer[0].StartRoutine(Wait(Resources.LoadAsync<Texture>(path), path));
    }

    private IEnumerator Wait(AssetLoad<Texture> load, string path)
    {
        yield return load;
        OnCubeMapLoaded(load.Result, path);
    }

    /// <summary>What comes after the player has left the seat goes back at once.</summary>
    private void OnCubeMapLoaded(Texture? found, string path)
    {
        if (found is not { Shape: TextureShape.Cube }) return;
        // The flag was cleared by UnloadCubeMap while the load ran. If the player leaves and
        // returns during a load, two loads are under way: the first to arrive is kept and clears
        // the flag, the second is released here.
        if (!isLoadingCubeMap)
        {
            Resources.Release<Texture>(path);
            return;
        }
        loadedCubeMap = found;
        isLoadingCubeMap = false;
        Mirror(found);
    }

    private void UnloadCubeMap()
    {
        if (!isLoadingCubeMap && loadedCubeMap is not null)
        {
            // The material lets go of the texture before it is released. The path is built again
            // from machineId and addition, so neither may change between loading and release.
            Mirror(null);
            loadedCubeMap = null;
            Resources.Release<Texture>(GetCubeMapPath(machineId, addition));
        }
        isLoadingCubeMap = false;
    }

    private void Mirror(Texture? inside)
    {
        glassMaterial!.Values.Set(KrShaderIdCache._CubeMap, inside);
        glassMaterial.Values.Set(hasCubeMap, inside is null ? 0 : 1);
    }

    private void OnQualitySettingChanged(KrGraphicSettings newSettings)
    {
        // Works from CurrentSettings rather than the argument, so the low memory rule holds here
        // too: on such a device, going from High to Medium gives Basic both times and changes
        // nothing.
        Mode mode = GetModeFromSettings();
        if (mode == currentMode) return;
        Deactivate(currentMode);
        currentMode = mode;
        Activate(mode);
    }
}
