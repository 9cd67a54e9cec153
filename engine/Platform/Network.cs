using System.Net.NetworkInformation;

namespace Kr.Engine;

public enum Reachability { NotReachable, ReachableViaCarrierDataNetwork, ReachableViaLocalAreaNetwork }

/// <summary>Whether and how the computer is connected. Says nothing about a certain server.</summary>
public static class Network
{
    public static Reachability Reachability
    {
        get
        {
            try
            {
                NetworkInterface[] ways = [.. NetworkInterface.GetAllNetworkInterfaces().Where(IsOutward)];
                return ways.Length == 0 ? Reachability.NotReachable
                    : Array.TrueForAll(ways, IsPhoneNetwork) ? Reachability.ReachableViaCarrierDataNetwork
                    : Reachability.ReachableViaLocalAreaNetwork;
            }
            catch (NetworkInformationException) { return Reachability.NotReachable; }
        }
    }

    /// <summary>Modems on Linux don't tell whether they are up.</summary>
    private static bool IsOutward(NetworkInterface way) =>
        way.OperationalStatus is OperationalStatus.Up or OperationalStatus.Unknown
        && way.NetworkInterfaceType is not (NetworkInterfaceType.Loopback or NetworkInterfaceType.Tunnel)
        && way.GetIPProperties().UnicastAddresses.Count > 0;

    /// <summary>Linux knows them by their names only.</summary>
    private static bool IsPhoneNetwork(NetworkInterface way) =>
        way.NetworkInterfaceType is NetworkInterfaceType.Wwanpp or NetworkInterfaceType.Wwanpp2
        || way.Name.StartsWith("wwan", StringComparison.Ordinal) || way.Name.StartsWith("ppp", StringComparison.Ordinal);
}
