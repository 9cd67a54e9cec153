namespace Kr.MachineSystem;

/// <summary>A part of a tool that answers the same button as the coupler that holds the tool.</summary>
public interface IKrAnswersAction
{
    /// <summary>The button would take something up now, or put it down.</summary>
    bool HasUseForAction { get; }

    /// <summary>Shows the button again after the controls were built anew.</summary>
    void ShowAction();
}
