using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>Shares the fee and the experience of a mission out by minutes. Rounding leaves nothing over.</summary>
/// <param name="isContract">It is offered only to those who can pay for the material in advance.</param>
internal sealed class Wages(int fee, int experience, float minutes, bool isContract)
{
    private float minutesPaid;

    public void Pay(KrMissionCondition condition, float minutesOfWork, int materials)
    {
        if (minutes == 0) return;
        KrMissionConditionMetaData record = condition.metaData;
        record.profit = materials + Share(fee, minutesPaid + minutesOfWork) - Share(fee, minutesPaid);
        record.customCosts = isContract && !condition.RequiresCargoObjects ? materials : 0; // the game knows what cargo costs
        record.experience = Share(experience, minutesPaid + minutesOfWork) - Share(experience, minutesPaid);
        record.customExperience = true;
        minutesPaid += minutesOfWork;
    }

    private int Share(int whole, float part) => (int)MathF.Round(whole * part / minutes);
}
