using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>Shares the fee and the experience of a mission out by minutes. Rounding leaves nothing over.</summary>
internal sealed class Wages(int fee, int experience, float minutes)
{
    private float minutesPaid;

    public void Pay(KrMissionConditionMetaData record, float minutesOfWork, int materials)
    {
        if (minutes == 0) return;
        record.profit = materials + Share(fee, minutesPaid + minutesOfWork) - Share(fee, minutesPaid);
        record.customCosts = materials;
        record.experience = Share(experience, minutesPaid + minutesOfWork) - Share(experience, minutesPaid);
        record.customExperience = true;
        minutesPaid += minutesOfWork;
    }

    private int Share(int whole, float part) => (int)MathF.Round(whole * part / minutes);
}
