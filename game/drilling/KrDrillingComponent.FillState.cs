/*
 * Keeps the auger's load in one field, fillAmount, which FillState shows as a share and
 * CurrentFillAmount as a volume. Digging writes the volume, and the tests for full and empty read
 * the share. Once the game has started, the setters also register the load with the HUD.
 */
using Kr.Localization;
using Kr.Scene.Terrain;
using Kr.UI;

namespace Kr.MachineSystem;

// What the auger holds, and why the machine can't drive off with it.
public partial class KrDrillingComponent : IKrFillState, IKrPreventFunctionSwitch
{
    private const float CubicMetres = 3.8f, Full = 0.99f;

    private double fillAmount;

    public virtual float MaxFillAmount => CubicMetres;

    public virtual float FillState
    {
        get => (float)(fillAmount / CubicMetres);
        set
        {
            if (KrAdministration.GameStarted) ShowFill();
            // The share is clamped before it is scaled: 0.5 stores 1.9, and 1.5 stores 3.8.
            fillAmount = Math.Clamp(value, 0, 1) * CubicMetres;
        }
    }

    public virtual double CurrentFillAmount
    {
        get => fillAmount;
        set
        {
            if (KrAdministration.GameStarted && value != fillAmount) ShowFill();
            // Stored without a clamp, unlike in FillState.
            fillAmount = value;
        }
    }

    public virtual float VertexVolume => KrTerrainManager.SITE_TERRAIN_RESOLUTION * KrTerrainManager.SITE_TERRAIN_RESOLUTION;

    /// <summary>Always soil: whatever else is asked for, the auger can hold nothing else.</summary>
    public virtual GroundType ContainedMaterial { get => GroundType.SOIL_CARGO; set { } }

    public virtual bool ShowInHUD => true;

    public virtual SceneObject SceneObject => Object;

    /// <summary>
    /// Full from just above 0.99 * 3.8 = 3.762, so the last sliver needn't be dug.
    /// </summary>
    public bool MaxFillStateReached => FillState > Full;

    private void ShowFill() => KrUIManager.RegisterFillState(this, fillStateIndicatorPosition ?? Transform);

    public virtual string ErrorMessageFunctionSwitch => KrText.augerInTerrain.Translate();

    public virtual bool HasHighlightMesh => highlightMesh;

    public virtual MeshRenderer? HighlightMesh => highlightMesh;

    /// <summary>
    /// The target state plays no part; an inactive component doesn't hold the machine back,
    /// whatever the flag says.
    /// </summary>
    public virtual bool CanSwitchMode(KrMachineState targetState) => !IsStateActive || !isInTerrain;
}
