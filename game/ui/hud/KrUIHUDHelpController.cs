namespace Kr.UI;

/// <summary>Lines that tell which button does what now.</summary>
public partial class KrUIHUDHelpController
{
    public enum HelpType { LocationMenu = 0, ConnectCargo = 1, DisconnectCargo = 2, RotateCargo = 3, FillMachine = 4 }
}
