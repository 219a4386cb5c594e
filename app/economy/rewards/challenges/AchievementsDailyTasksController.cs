namespace Corvelle;

/// <summary>The tasks of a day. There are none yet.</summary>
internal sealed class AchievementsDailyTasksController;
