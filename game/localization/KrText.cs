/*
 * Numbers and names the texts, and both serve as keys: KrTextManager matches names in the language
 * file to these members, so a renamed one no longer finds its text there.
 */
namespace Kr.Localization;

/// <summary>The texts of the game.</summary>
public enum KrText
{
    Undefined = 0,
    machineStabilized = 174,
    retractHighlightedComponents = 199,
    notAllowedToDriveHere = 209,
    obstaclesAboveMachine = 212,
    prepareMachineForTransportation = 1695,
    msgHelperActivated = 2397,
    msgHelperDeactivated = 2398,
    placeholder = 3359,
    Error_ExitMachine_TooFast = 3467,
    profileSaved = 5601,
    /// <summary>
    /// Values count up from 5601, so this is 5602 and stats_coveredDistance is 5618; a member
    /// inserted between them shifts those after it.
    /// </summary>
    profileNotSaved,
    AvailableExtension_Description,
    Bank_Loan_Title,
    startScreen_hourShort,
    startScreen_minShort,
    stats_overallTime,
    stats_overallEarnedMoney,
    stats_overallSpentMoney,
    stats_minimumBalance,
    stats_maximumBalance,
    stats_boughtMachines,
    stats_soldMachines,
    stats_overallTrafficCharges,
    stats_foundCollectibles,
    stats_secondsUsed,
    stats_inGameTimeOwned,
    stats_coveredDistance,
}
