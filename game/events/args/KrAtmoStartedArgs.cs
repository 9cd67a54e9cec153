/*
 * Tells receivers of AtmosSequenceStarted the sequence's name and a time.
 */
namespace Kr.Events;

public sealed class KrAtmoStartedArgs(string atmoName, float currentTime) : KrEventArgs
{
    [KrEventParameter(0)] public string atmoName = atmoName;
    [KrEventParameter(1)] public float currentTime = currentTime;
}
