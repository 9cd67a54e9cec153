namespace Kr.MachineSystem;

/// <summary>A tool that may forbid a part of its machine to move.</summary>
public interface IKrMovementBlocker
{
    bool CanMove { get; }

    /// <summary>The reason for the player; empty while the part may move.</summary>
    string TellMeWhy { get; }
}
