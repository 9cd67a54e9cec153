namespace Kr.Persistence;

/// <summary>The home bases in the world. Implemented by the pool manager.</summary>
public interface IKrHomebases
{
    /// <summary>Shows or hides the workshop of a stage's home base.</summary>
    void UpdateVisualsWorkshop(KrEVOStage stage, bool show) { }

    void UpdateVisualsGasstation(KrEVOStage stage, bool show) { }
}
