using Kr.UI;
using static Kr.KrAdministration;

namespace Kr;

// Who hears the player.
public partial class KrInputManager
{
    private readonly PushOwners owners = new();

    /// <summary>What the player does to his machine and to the view of it.</summary>
    public static KrInputBehaviour WorldInput { get; } = new KrHeardInput(KrForeground.World);

    public static KrInputBehaviour MapInput { get; } = new KrHeardInput(KrForeground.Map);

    public static KrInputBehaviour GarageInput { get; } = new KrHeardInput(KrForeground.Garage);

    internal static KrInputBehaviour PageInput { get; } = new KrHeardInput(KrForeground.Page, deaf: InputBehaviourType.Keyboard);

    /// <summary>Only the gamepad: the keyboard's B turns a view.</summary>
    internal static KrInputBehaviour FilmInput { get; } = new KrHeardInput(KrForeground.Film, deaf: InputBehaviourType.Keyboard);

    /// <summary>What lies before the player now. Only that hears him.</summary>
    public static KrForeground Foreground
    {
        get
        {
            if (KrUIWindowController.IsBlack || GameLoading) return KrForeground.Darkness;
            if (ToolWindow.HoldsGame) return KrForeground.Tool;
            if (WindowActive) return KrForeground.Question;
            if (CinematicActive || KrCameraManager.IsFilmRunning) return KrForeground.Film;
            if (KrUIWindowController.IsQuickSelectionActive()) return KrForeground.List;
            if (KrUIWindowController.IsRingInUse) return KrForeground.Ring;
            if (MenuActive) return KrForeground.Page;
            if (MapActive) return KrForeground.Map;
            if (VehicleHallActive) return KrForeground.Garage;
            if (Instance && Instance.menus.Sight.IsOpen) return KrForeground.Surroundings;
            return GamePaused ? KrForeground.Standstill : KrForeground.World;
        }
    }

    /// <summary>False for what was pushed for something that has gone since, or that lies below.</summary>
    internal static bool IsMeantForForeground(string name) => !Instance || Instance.owners.IsForForeground(name);

    /// <summary>The push has done its work: nobody else hears of it until the player lets go.</summary>
    internal static void Take(string name) { if (Instance) Instance.owners.Take(name); }

    /// <summary>The same for all that is pushed now.</summary>
    internal static void TakeAll() { foreach (string name in InputData.All) Take(name); }

    /// <summary>Called at the very beginning of a frame.</summary>
    internal static void SeeForeground() { if (Instance) Instance.owners.SeeForeground(); }
}
