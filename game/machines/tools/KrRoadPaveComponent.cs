namespace Kr.MachineSystem;

/// <summary>Lays, presses or takes off the surface of a road.</summary>
public partial class KrRoadPaveComponent : KrMachineComponent
{
    /// <summary>Parts that must be extended before the work can begin.</summary>
    public KrMovementComponent[] prerequisiteComponents = [];

    /// <summary>Paving, Milling or CompactingAsphalt.</summary>
    public KrMachineCategory MachineCategory { get; set; } = KrMachineCategory.Paving;

    public bool PavingActive { get; private set; }

    public bool HasPrerequisiteComponents => prerequisiteComponents.Length > 0;

    public bool PrerequisitesComplied => Array.TrueForAll(prerequisiteComponents, static part => part.state >= 0.95f && !part.IsAutoMoving);

    public void TogglePaving(bool skipAutoInput) => PavingActive = !PavingActive;

    public void TogglePrerequisiteComponents()
    {
        foreach (KrMovementComponent part in prerequisiteComponents) part.ToggleAutoInput();
    }
}
