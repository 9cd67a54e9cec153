namespace Kr;

/// <summary>Tells the game that the phone is short of memory.</summary>
[Unused]
public sealed class KrNativeMemoryWarning : KrBehaviour
{
    /// <summary>Called by the phone's system.</summary>
    public void ReceivedNativeMemoryWarning(string message)
    {
        Log.Warning("[KrNativeMemoryWarning] Received native IOS Memory Warning. " + message);
        KrEvents.ReceivedMemoryWarning.Fire(this, new(true));
    }
}
