using System.Collections;

namespace Kr.MachineSystem;

/// <summary>Everything that a machine sounds like.</summary>
public partial class VPAudio : KrMachineComponent
{
    /// <summary>A routine that ends when the engine runs.</summary>
    public virtual IEnumerator PlayEngineStartSound(Action callback)
    {
        callback();
        yield break;
    }

    public virtual void Honk() { }
}
