/*
 * Identifies the discovered location by UID, not by object.
 */
namespace Kr.Events;

public sealed class KrLocationDiscoveredArgs(string locationUID) : KrEventArgs
{
    [KrEventParameter(0)] public string locationUID = locationUID;
}
