using System.Collections;

namespace Kr;

/// <summary>Knows what the game is doing now and what kind of build it is.</summary>
public partial class KrAdministration : KrManager<KrAdministration>
{
    [Flags]
    public enum State
    {
        None = 0,
        Loading = 1,
        Paused = 2,
        Game = 4,
        Map = 8,
        Menu = 16,
        Window = 32,
        StartMenu = 64,
        VehicleHall = 128,
        Restarting = 256,
        Cinematic = 512,
        GesturesActive = Map | VehicleHall,
    }

    public bool isDevBuild;

    /// <summary>A free camera for recordings.</summary>
    public bool captureMode;

    /// <summary>The test track takes the place of the world.</summary>
    public bool loadTestTrack;

    /// <summary>The company's machines stand on the test track too.</summary>
    public bool restoreMachinesOnTestTrack;

    /// <summary>Machines can be entered and switched without their usual checks.</summary>
    public bool ignoreFunctionSwitch;

    /// <summary>Parts of machines move in any order, for tests of the game.</summary>
    public bool ignoreMovementComponentRules;

    public static State CurrentState { get; set; }

    public static bool GamePaused => CurrentState.Has(State.Paused);

    public static bool GameStarted => CurrentState.Has(State.Game);

    public static bool MenuActive => CurrentState.Has(State.Menu);

    public static bool GameRestarting => CurrentState.Has(State.Restarting);

    public static bool DevelopmentBuild => Instance && Instance.isDevBuild;

    public static bool IsCaptureMode => Instance && Instance.captureMode;

    public override IEnumerator Init()
    {
        yield return null;
    }
}
