/*
 * Shows a fixed table of actions and their keys as rows of the settings. AddKeys turns each entry
 * into one row, in the order of the table, so a new key needs only a new entry there.
 */
using Kr.Localization;

namespace Kr.UI;

// A page that tells which key does what. It changes nothing.
public sealed partial class KrUICompanyScreenSettings
{
    /// <summary>What is done, and the keys for it. Several in a row stand for the ways of one control.</summary>
    private static readonly (KrText Does, KeyCode[] Keys)[] keys =
    [
        (KrText.keys_drive, [KeyCode.W, KeyCode.A, KeyCode.S, KeyCode.D]),
        (KrText.keys_work, [KeyCode.Tab]),
        (KrText.keys_leftLever, [KeyCode.W, KeyCode.A, KeyCode.S, KeyCode.D]),
        (KrText.keys_rightLever, [KeyCode.UpArrow, KeyCode.LeftArrow, KeyCode.DownArrow, KeyCode.RightArrow]),
        (KrText.keys_thirdLever, [KeyCode.R, KeyCode.F]),
        (KrText.keys_turnLoad, [KeyCode.Q, KeyCode.E]),
        (KrText.keys_take, [KeyCode.Space]),
        (KrText.keys_machineMenu, [KrInputManager.KeyMachineMenu]),
        (KrText.keys_placeMenu, [KrInputManager.KeyPlaceMenu]),
        (KrText.keys_turnView, [KrKeyboardInputBehaviour.KeyTurnView]),
        (KrText.keys_views, [KrUIHUDController.KeyViews]),
        (KrText.keys_machines, [KrUIHUDController.KeyMachines]),
        (KrText.keys_places, [KrUIHUDController.KeyMap, KrUIHUDController.KeyPlaces]),
        (KrText.keys_mission, [KrUIHUDController.KeyMission]),
        (KrText.toggleHeadLights, [KeyCode.L]),
        (KrText.keys_company, [KeyCode.Escape]),
        (KrText.keys_controls, [KrUIHUDController.KeyHelp]),
        (KrText.keys_fullScreen, [KeyCode.F11]),
        (KrText.keys_picture, [KeyCode.F12]),
    ];

    private void AddKeys(Page page)
    {
        // The pictures of an entry's keys are joined by blanks into one text: four keys for
        // driving give four pictures in one row. No function for storing is passed, as there is
        // nothing to choose.
        foreach (var (does, buttons) in keys) Add(page).SetupFact(does, string.Join(" ", buttons.Select(ControlIcons.PictureOf)));
    }
}
