/*
 * Holds one logged error together with the game's state at that moment. OnLogMessageReceived
 * creates it, IsSame keeps repeats out of the queue, and Describe words it for GetLastMessage,
 * whose text goes into the bug report. The fields set at creation are read-only, so a report that
 * waits long still tells of the time of the error; only the screenshot is added later, by
 * AttachScreenshot.
 */
using System.Text;
using Kr.MachineSystem;
using Kr.Mission;

namespace Kr;

public static partial class KrErrorReporter
{
    /// <summary>An error with what the game was doing then.</summary>
    public sealed class LogMessage
    {
        public readonly string message;
        public readonly string stacktrace;
        /// <summary>
        /// OnLogMessageReceived passes up to eight earlier lines, joined with '#'. Taking them
        /// empties the store, so the next error brings only what was logged since.
        /// </summary>
        public readonly string lastMessages;
        public readonly LogKind logType;
        public readonly string machine = "";
        public readonly string mission = "";
        public readonly string version = KrAdministration.GameVersion;
        public readonly string submission = "";
        public readonly string activeconditions = "";

        /// <summary>A JPEG picture, if one was taken.</summary>
        public byte[]? screenshot;

        public LogMessage(string message, string stacktrace, LogKind logType, string lastMessages)
        {
            this.message = message;
            this.stacktrace = stacktrace;
            this.logType = logType;
            this.lastMessages = lastMessages;
            // Before the game has started the four context fields keep their empty text, not null,
            // which StringContent would refuse when the form is built.
            if (!KrAdministration.GameStarted) return;
            machine = GameContext.Machine;
            mission = GameContext.Mission;
            submission = GameContext.Submission;
            activeconditions = GameContext.Conditions;
        }

        /// <summary>
        /// Kind, machine and mission don't count: the same text and stack in two missions is one
        /// error.
        /// </summary>
        public bool IsSame(LogMessage other) => message == other.message && stacktrace == other.stacktrace;

        /// <summary>
        /// Game state, platform and player number are read when this runs, so the state named here
        /// can be a later one than that of the error.
        /// </summary>
        internal string Describe()
        {
            var text = new StringBuilder()
                .AppendLine($"LastMessage: {message}")
                .AppendLine($"StackTrace: {stacktrace}")
                .AppendLine($"Logtype: {logType}")
                .AppendLine($"Version: {version}")
                .AppendLine($"Machine: {machine}")
                .AppendLine($"Mission: {mission}")
                .AppendLine($"Submission: {submission}")
                .AppendLine($"Activeconditions: {activeconditions}")
                .AppendLine($"Plattform: {Platform}");
            if (KrAdministration.ClosedBeta) text.AppendLine($"PlayerNb: {PlayerNumber}");
            return text
                .AppendLine($"Gamestate: {KrAdministration.CurrentState}")
                .AppendLine($"LastMessages: {lastMessages}")
                .ToString();
        }
    }
}
