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
                var kinds = NetworkInterface.GetAllNetworkInterfaces()
                    .Where(i => i.OperationalStatus is OperationalStatus.Up or OperationalStatus.Unknown && IsOutward(i))
                    .Select(i => i.NetworkInterfaceType).ToList();
                return kinds.Count == 0 ? Reachability.NotReachable
                    : kinds.All(k =>
                        k is NetworkInterfaceType.Wwanpp or NetworkInterfaceType.Wwanpp2) ? Reachability.ReachableViaCarrierDataNetwork
                    : Reachability.ReachableViaLocalAreaNetwork;
            }
            catch (NetworkInformationException) { return Reachability.NotReachable; }
        }
    }

    private static bool IsOutward(NetworkInterface i) =>
        i.NetworkInterfaceType is not (NetworkInterfaceType.Loopback or NetworkInterfaceType.Tunnel)
        && i.GetIPProperties().UnicastAddresses.Count > 0;
}
