using Kr.Persistence;
using Kr.UI;

namespace Kr;

// What the game is doing now. Several things may be so at once.
public partial class KrAdministration
{
    [Flags]
    public enum State
    {
        None = 0,
        Loading = 1,
        Paused = 2,

        /// <summary>A company's world is loaded and running.</summary>
        Game = 4,
        Map = 8,
        Menu = 16,

        /// <summary>A window that asks for an answer.</summary>
        Window = 32,
        StartMenu = 64,
        VehicleHall = 128,

        /// <summary>The game is being left for the start menu.</summary>
        Restarting = 256,
        Cinematic = 512,
        GesturesActive = Map | VehicleHall,
    }

    public static State CurrentState { get; set; }

    /// <summary>Nothing lies over the game, and it is not paused.</summary>
    public static bool GameRunning => CurrentState == State.Game;

    /// <summary>
    /// The camera flies, and keys and gamepad must not disturb it. A flight that began behind a window stands still until somebody closes
    /// the window, so that one keeps its keys.
    /// </summary>
    public static bool IsInFlight => CinematicActive && !WindowActive;

    /// <summary>The player's fingers or mouse move the view.</summary>
    public static bool GesturesActive => GameRunning || CurrentState.Has(State.Map) || CurrentState.Has(State.VehicleHall);

    /// <summary>The loading screen is up.</summary>
    public static bool GameLoading
    {
        get => CurrentState.Has(State.Loading);
        set
        {
            Mark(State.Loading, value);
            KrEvents.GameLoading.Fire(Instance, new KrGameLoadingArgs(value));
            if (GameStarted || StartMenuActive) KrUIWindowController.NotifyWindowQueues(State.Loading, value);
            if (!value && MenuActive) KrUIManager.ReactivateControllerNavigation();
        }
    }

    public static bool GamePaused { get => CurrentState.Has(State.Paused); set => Mark(State.Paused, value); }

    public static bool GameStarted
    {
        get => CurrentState.Has(State.Game);
        set
        {
            Mark(State.Game, value);
            KrEvents.GameStarted.Fire(Instance, new KrGameStartedArgs(value));
        }
    }

    public static bool MapActive { get => CurrentState.Has(State.Map); set => MarkAndNotify(State.Map, value); }

    public static bool MenuActive
    {
        get => CurrentState.Has(State.Menu);
        set
        {
            MarkAndNotify(State.Menu, value);
            if (GameStarted) KrPersistenceManager.CleanUpResources(withTimeLimit: false);
        }
    }

    public static bool WindowActive { get => CurrentState.Has(State.Window); set => MarkAndNotify(State.Window, value); }

    public static bool StartMenuActive { get => CurrentState.Has(State.StartMenu); set => Mark(State.StartMenu, value); }

    public static bool VehicleHallActive { get => CurrentState.Has(State.VehicleHall); set => MarkAndNotify(State.VehicleHall, value); }

    public static bool GameRestarting { get => CurrentState.Has(State.Restarting); set => Mark(State.Restarting, value); }

    public static bool CinematicActive { get => CurrentState.Has(State.Cinematic); set => MarkAndNotify(State.Cinematic, value); }

    private static void Mark(State state, bool value) => CurrentState = value ? CurrentState | state : CurrentState & ~state;

    /// <summary>Windows that wait for their turn may have to wait longer, or can come now.</summary>
    private static void MarkAndNotify(State state, bool value)
    {
        Mark(state, value);
        if (GameStarted || !value) KrUIWindowController.NotifyWindowQueues(state, value); // windows wait in the start menu, too
    }
}
