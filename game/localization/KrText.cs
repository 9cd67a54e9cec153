namespace Kr.Localization;

/// <summary>The texts of the game.</summary>
public enum KrText
{
    Undefined = 0,
    placeholder = 3359,
    profileSaved = 5601,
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
