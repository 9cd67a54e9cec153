namespace Kr.MachineSystem;

/// <summary>A part that can keep its machine from changing between driving and working.</summary>
public interface IKrPreventFunctionSwitch
{
    /// <summary>Why, in the player's language.</summary>
    string ErrorMessageFunctionSwitch { get; }

    /// <summary>The part shows itself in red instead of giving a text.</summary>
    bool HasHighlightMesh { get; }

    MeshRenderer? HighlightMesh { get; }

    bool CanSwitchMode(KrMachineState targetState);
}
