/*
 * Sets one control setting when the action runs, and ends without waiting. The chosen value names
 * both the setting and its new state, so changing steering and acceleration takes two actions.
 */
using System.Collections;

namespace Kr.Mission;

/// <summary>Changes how the player steers or accelerates, so that both ways can be tried.</summary>
public sealed class KrActionChangeSettings : KrMissionAction
{
    public enum Setting { KrSteeringModel_Tilt = 0, KrSteeringModel_Slider = 1, KrAccelerationModel_Buttons = 2,
        KrAccelerationModel_Slider = 3 }

    public Setting setting;

    public override bool ExecuteOnSkipOverride => false;

    public override bool UpdateOnGamePausedOverride => true;

    public override IEnumerator DoAction()
    {
        switch (setting)
        {
            case Setting.KrSteeringModel_Tilt: KrGameSettings.SteeringModel = KrGameSettings.KrSteeringModel.Tilt; break;
            case Setting.KrSteeringModel_Slider: KrGameSettings.SteeringModel = KrGameSettings.KrSteeringModel.Slider; break;
            case Setting.KrAccelerationModel_Buttons: KrGameSettings.AccelerationModel = KrGameSettings.KrAccelerationModel.Buttons; break;
            case Setting.KrAccelerationModel_Slider: KrGameSettings.AccelerationModel = KrGameSettings.KrAccelerationModel.Slider; break;
        }
        // Makes this an iterator: the switch runs only when the returned enumerator is first
        // advanced.
        yield break;
    }

    /// <summary>
    /// Running again assigns the same value, over whatever the player has chosen since.
    /// </summary>
    protected override bool RunsAgainAfterLoading => IsParentActive;
}
