/*
 * Turns what happens to the company into event ids and hands them to the shared Tell methods,
 * which drop them while tracking is off. The id says what happened, and the number beside it is a
 * time, a count or a sum of money. Where skill points are gained or spent, a resource event goes
 * out after the design event.
 */
namespace Kr;

// What the player's company earns, spends and learns.
public static partial class KrAnalytics
{
    public const string EVENT_CATEGORY_ECO = "Ecocycle", EVENT_CATEGORY_LEVELUP = "Levelup", EVENT_CATEGORY_PARAGON = "Paragon";
    public const string EVENT_CATEGORY_SKILL = "Skill", EVENT_CATEGORY_ACHIEVEMENT = "Achievement", EVENT_CATEGORY_LOAN = "Loan";
    public const string EVENT_CATEGORY_EXTENSION = "Extension";
    /// <summary>
    /// Names of the currencies in resource events; machines and missions use the money name too.
    /// </summary>
    public const string EVENT_CURRENCY_MONEY = "Vevoro", EVENT_CURRENCY_SKILL = "Skillpoints";
    public const string EVENT_ITEMTYPE_REWARD = "Reward", EVENT_ITEMTYPE_SKILL = "Skill";

    /// <summary>
    /// The level goes into the id and the time played is the value, so level 12 gives "Levelup:12".
    /// A level without skill points sends no resource event, because TellResource drops amounts of
    /// 0.
    /// </summary>
    public static void LogLevelUp(int level, int gainedSkillPoints, float timePlayed)
    {
        Tell(timePlayed, EVENT_CATEGORY_LEVELUP, level.ToString());
        TellGain(EVENT_CURRENCY_SKILL, gainedSkillPoints, EVENT_ITEMTYPE_REWARD, "level");
    }

    public static void LogParagonLevelUp(int level, float timePlayed) => Tell(timePlayed, EVENT_CATEGORY_PARAGON, level.ToString());

    public static void LogSkillAcquired(string skillId, int skillCount, int costs)
    {
        Tell(skillCount, EVENT_CATEGORY_SKILL, skillId);
        TellExpense(EVENT_CURRENCY_SKILL, costs, EVENT_ITEMTYPE_SKILL, skillId);
    }

    public static void LogAchievement(string achievementId, float timePlayed) =>
        Tell(timePlayed, EVENT_CATEGORY_ACHIEVEMENT, achievementId);

    /// <summary>
    /// Tells each figure twice, under "Overall" and under the stage, so it can be read across all
    /// stages or for one. A negative balance still goes out, because Tell does not look at the
    /// sign.
    /// </summary>
    public static void LogEcoCycleEnd(KrEVOStage unlockedEvoStage, float monthlyCharges, float currentAccountBalance)
    {
        string stage = unlockedEvoStage.ToString();
        Tell(monthlyCharges, EVENT_CATEGORY_ECO, "Overall", "MonthlyCharges");
        Tell(monthlyCharges, EVENT_CATEGORY_ECO, stage, "MonthlyCharges");
        Tell(currentAccountBalance, EVENT_CATEGORY_ECO, "Overall", "AccountBalance");
        Tell(currentAccountBalance, EVENT_CATEGORY_ECO, stage, "AccountBalance");
    }

    public static void LogPlayerBankrupt(float bankruptCounter) => Tell(bankruptCounter, "PlayerBankrupt");

    public static void LogLoanTaken(LoanPackage loan) => Tell(1, EVENT_CATEGORY_LOAN, "Taken", "LP " + loan.PackageID);

    /// <summary>
    /// Sends a design event only. The name of the category becomes part of the id, as in
    /// "MoneySpent:FastTravel".
    /// </summary>
    public static void LogMoneySpent(MoneySpentCategory category, float amount) => Tell(amount, "MoneySpent", category.ToString());

    /// <param name="type">"Workshop" or "GasStation".</param>
    public static void LogHomebaseExtensionBuilt(KrEVOStage stage, string type, float timePlayed) =>
        Tell(timePlayed, EVENT_CATEGORY_EXTENSION, type, "Build", stage.ToString());

    public static void LogHomebaseExtensionSold(KrEVOStage stage, string type, float timePlayed) =>
        Tell(timePlayed, EVENT_CATEGORY_EXTENSION, type, "Sold", stage.ToString());
}
