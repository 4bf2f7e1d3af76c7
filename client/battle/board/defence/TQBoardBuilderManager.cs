using Com.Sorvik.Proto;
using Engine;

namespace Brindlecove;

/// <summary>Keeps the board on which others attack the player, and tells the server what has changed on it.</summary>
public sealed class TQBoardBuilderManager : Component
{
    public static TQBoardBuilderManager? instance;

    /// <summary>What the player has, and what the server is known to have.</summary>
    List<UserPvpBoardObstacleProto> userObstacleData = [], stored = [];

    Routine? saving;
    bool isKnown;

    public void Init(List<UserPvpBoardObstacleProto> obstacles)
    {
        // An answer that was lost with the connection must not hold up what is saved later.
        saving?.Stop();
        saving = null;
        userObstacleData = stored = obstacles;
        isKnown = true;
    }

    public PvpBoardObstacleProto? GetObstacleDataById(int id) => TQDataManager.instance.Get<PvpBoardObstacleProto>(id);

    public IReadOnlyList<UserPvpBoardObstacleProto> GetUserObstaclesList() => userObstacleData;

    /// <summary>The edited board counts at once. If the server refuses it, the one before is back.</summary>
    public void SavePvPBoard(IReadOnlyList<UserPvpBoardObstacleProto> edited)
    {
        // Before the server has said what there is, everything would seem new and be added to it.
        if (!isKnown) return;
        userObstacleData = [.. edited];
        if (IsRunning && saving is not { Done: false }) saving = Run(SendSavePvpBoardRequest());
    }

    protected override void OnCreate() => instance = this;

    // One request at a time: each is reckoned from what the server has then.
    IEnumerator<Wait> SendSavePvpBoardRequest()
    {
        while (Compare() is var request && request.NuOrUpdatedObstacles.Count + request.RemoveUpboIds.Count > 0)
        {
            var (network, sent) = (UWSNetworkManager.Instance, userObstacleData);
            yield return network.Ask(request, out Answer<CustomizePvpBoardObstacleResponseProto> answer);
            var status = answer.Reply?.Status;
            if (status != ResponseStatus.Success)
            {
                TQUtil.LogError($"UNABLE TO SAVE BOARD : {status}");
                userObstacleData = stored;
                TQActionManager.Popup.DisplayRedError?.Invoke("Your board could not be saved. It is as it was before.");
                yield break;
            }
            stored = sent;
        }
    }

    /// <summary>Numbers the obstacles: what stands where one stood before has its number, the others get new ones.</summary>
    CustomizePvpBoardObstacleRequestProto Compare()
    {
        var request = new CustomizePvpBoardObstacleRequestProto { Sender = TQWhiteboard.localMup };
        var (left, board) = (stored.ToList(), new List<UserPvpBoardObstacleProto>());
        var last = stored.Select(obstacle => obstacle.UserPvpBoardObstacleId).Append(0).Max();
        foreach (var obstacle in userObstacleData)
        {
            var before = left.Find(other => (other.PosX, other.PosY) == (obstacle.PosX, obstacle.PosY));
            if (before is not null) left.Remove(before);
            var numbered = new UserPvpBoardObstacleProto(obstacle) { UserUuid = TQWhiteboard.localMup!.UserUuid, UserPvpBoardObstacleId = before?.UserPvpBoardObstacleId ?? ++last };
            board.Add(numbered);
            if (before?.ObstacleId != obstacle.ObstacleId) request.NuOrUpdatedObstacles.Add(numbered);
        }
        request.RemoveUpboIds.Add(left.Select(obstacle => obstacle.UserPvpBoardObstacleId));
        userObstacleData = board;
        return request;
    }
}
