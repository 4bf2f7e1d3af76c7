using System.Runtime.CompilerServices;
using Com.Sorvik.Proto;
using Engine;
using Google.Protobuf;

namespace Brindlecove;

public static partial class Platform
{
    /// <summary>How many seconds a service may be silent. Players type their passwords meanwhile.</summary>
    public static float Patience { get; set; } = 60;

    /// <summary>How often a request that failed is repeated.</summary>
    public const int Repeats = 3;

    /// <summary>Asks a service something, and hears one answer in any case: its first, or the other one when it stays silent.</summary>
    public static void Ask<T>(Action<Action<T>> question, Action<T> answered, T silence)
    {
        var isOpen = true;
        question(Answer);
        if (isOpen) _ = new Job(GiveUp());

        void Answer(T answer)
        {
            if (!isOpen) return;
            isOpen = false;
            answered(answer);
        }

        IEnumerator<Wait> GiveUp()
        {
            var end = Time.RealNow + Patience;
            yield return Wait.Until(() => !isOpen || Time.RealNow >= end);
            Answer(silence);
        }
    }

    /// <summary>
    /// The same for the game server; none means that it said nothing. Nobody hears an answer once the connection is lost: the game starts
    /// over then, and perhaps with another player.
    /// </summary>
    public static void AskServer<T>(IMessage request, EventProtocolRequest code, Action<T?> answered) where T : class, IMessage
    {
        var network = UWSNetworkManager.Instance;
        Ask<T?>(answer => network.SendRequest(request, code, tag => answer(network.GetResponse<T>(tag))), reply =>
        {
            if (network == UWSNetworkManager.Instance && network.connectionReady) answered(reply);
        }, null);
    }

    /// <summary>Asks until there is an answer; a few times, with growing pauses. None in the end means that there was none.</summary>
    public static IEnumerator<Wait> Fetch<T>(Action<Action<T?>> question, Action<T?> answered, [CallerMemberName] string name = "") where T : class
    {
        T? answer = null;
        for (var i = 0; i <= Repeats && answer is null; i++)
        {
            if (i > 0)
            {
                TQUtil.Log($"{name} failed, will try again");
                yield return Wait.RealSeconds(1 << i);
            }
            var isDone = false;
            Ask<T?>(question, given => (answer, isDone) = (given, true), null);
            yield return Wait.Until(() => isDone);
        }
        answered(answer);
    }
}
