using SDL;
using static SDL.SDL3;

namespace Kr.Engine;

public enum BatteryStatus { Unknown, Charging, Discharging, NotCharging, Full }

public static unsafe class Battery
{
    /// <summary>A computer without a battery is never short of power.</summary>
    public static BatteryStatus Status => SDL_GetPowerInfo(null, null) switch
    {
        SDL_PowerState.SDL_POWERSTATE_ON_BATTERY => BatteryStatus.Discharging,
        SDL_PowerState.SDL_POWERSTATE_CHARGING => BatteryStatus.Charging,
        SDL_PowerState.SDL_POWERSTATE_CHARGED => BatteryStatus.Full,
        _ => BatteryStatus.NotCharging,
    };

    /// <summary>From 0 to 1, or -1 where there is none.</summary>
    public static float Level
    {
        get
        {
            int percent = -1;
            SDL_GetPowerInfo(null, &percent);
            return percent < 0 ? -1 : percent / 100f;
        }
    }
}
