using Kr.Localization;
using Kr.UI;

namespace Kr.MachineSystem;

/// <summary>Offers in the machine's menu to extend and retract some of its parts.</summary>
public sealed partial class KrAutoInputComponent : KrMachineComponent
{
    private const KrSprite SPRITE = KrSprite.x50_Inputs_RotateUp;

    public List<KrMovementComponent> movementComponents = [];

    /// <summary>Moves only the listed parts, not those that carry them.</summary>
    public bool ignoreParents;

    public KrText contextMenuText = KrText.toggleBedCover;

    /// <summary>On the ring of the menu.</summary>
    public int contextMenuPlace = 3;

    public KrText ContextMenuText => contextMenuText;

    public KrSprite Sprite => SPRITE;

    public void ToggleAutoInput()
    {
        foreach (KrMovementComponent part in movementComponents) part.ToggleAutoInput(null, ignoreParents);
    }
}
