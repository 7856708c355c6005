#!/usr/bin/env bash
# Makes a fresh Ubuntu or Debian server a relay for calls, and prints what the staff's panel asks for:
#
#   sudo bash install.sh [public address] [secret]
#
# Without an address it takes the machine's own, without a secret it makes one. A second server is given the secret of
# the first. Run again, it keeps what it isn't told to change.
set -euo pipefail

CONFIG=/etc/turnserver.conf
FIREWALL=/etc/turnserver.nft
UNIT=/etc/systemd/system/coturn.service.d/firewall.conf
PORT=3478
FIRST=49152
LAST=65535

# What nobody may reach through the relay: the machine itself, private networks, a cloud server's keys (169.254).
# None begins with "::", which would close every IPv4 address, too.
CLOSED="
  0.0.0.0-0.255.255.255
  10.0.0.0-10.255.255.255
  100.64.0.0-100.127.255.255
  127.0.0.0-127.255.255.255
  169.254.0.0-169.254.255.255
  172.16.0.0-172.31.255.255
  192.0.0.0-192.0.0.255
  192.168.0.0-192.168.255.255
  198.18.0.0-198.19.255.255
  224.0.0.0-255.255.255.255
  ::1-::ffff:ffff:ffff
  64:ff9b::-64:ff9b:1:ffff:ffff:ffff:ffff:ffff
  2002::-2002:ffff:ffff:ffff:ffff:ffff:ffff:ffff
  fc00::-fdff:ffff:ffff:ffff:ffff:ffff:ffff:ffff
  fe80::-feff:ffff:ffff:ffff:ffff:ffff:ffff:ffff
  ff00::-ffff:ffff:ffff:ffff:ffff:ffff:ffff:ffff
"
PRIVATE='^((10|127|169\.254|192\.168|172\.(1[6-9]|2.|3[01])|100\.(6[4-9]|[7-9].|1[01].|12[0-7]))\.|f[cde]..:|::1$)'

fail() {
  echo "$1" >&2
  exit 1
}

# What an earlier run has written behind these words.
kept() {
  [[ ! -r $CONFIG ]] || sed -n "s/^$1//p" "$CONFIG"
}

settings() {
  cat <<END
# public address: $address
listening-port=$PORT
min-port=$FIRST
max-port=$LAST
realm=zorva
use-auth-secret
static-auth-secret=$secret
fingerprint
no-tls
no-dtls
no-tcp-relay
no-multicast-peers
no-cli
# One person in a voice room of twelve may hold fifty places, and as many again after a lost network.
user-quota=100
total-quota=8000
# In bytes a second and direction: twice what the sharpest video of a call takes.
max-bps=1000000
END
  [[ $inner == "$address" ]] || echo "external-ip=$address/$inner"
  printf 'denied-peer-ip=%s\n' $CLOSED
  # Where both sides of a call are relayed, this server talks to itself.
  echo "allowed-peer-ip=$inner"
}

# Of this server itself, callers reach the other callers' places and no other service: the relay can't tell ports apart.
firewall() {
  cat <<END
table inet zorva_relay
delete table inet zorva_relay
table inet zorva_relay {
  chain output {
    type filter hook output priority filter
    oifname "lo" meta skuid turnserver udp sport $FIRST-$LAST udp dport != $FIRST-$LAST drop
  }
}
END
}

close_own_ports() {
  firewall >"$FIREWALL"
  nft -f "$FIREWALL"
  # The relay never starts without it.
  mkdir -p "$(dirname "$UNIT")"
  printf '[Service]\nExecStartPre=+%s -f %s\n' "$(command -v nft)" "$FIREWALL" >"$UNIT"
  [[ ! -d /run/systemd/system ]] || systemctl daemon-reload
}

open_ports() {
  if [[ $(command -v ufw >/dev/null && ufw status) == *"Status: active"* ]]; then
    ufw allow "$PORT"
    ufw allow "$FIRST:$LAST/udp"
    return
  fi
  # Some clouds' images come with a firewall of their own.
  local table rule changed=""
  for table in iptables ip6tables; do
    [[ $(command -v "$table" >/dev/null && "$table" -S INPUT) =~ DROP|REJECT ]] || continue
    for rule in "tcp --dport $PORT" "udp --dport $PORT" "udp --dport $FIRST:$LAST"; do
      # shellcheck disable=SC2086 # a rule is several words
      if ! "$table" -C INPUT -p $rule -j ACCEPT 2>/dev/null; then
        "$table" -I INPUT -p $rule -j ACCEPT
        changed=yes
      fi
    done
  done
  if [[ -n $changed ]] && command -v netfilter-persistent >/dev/null; then netfilter-persistent save; fi
}

[[ $EUID == 0 ]] || fail "شغّله بصلاحية root: sudo bash install.sh"

own=$(hostname -I | xargs -n 1)
address=${1:-$(kept "# public address: ")}
address=${address:-${own%%$'\n'*}}
secret=${2:-$(kept static-auth-secret=)}
secret=${secret:-$(od -An -N 24 -t x1 /dev/urandom | tr -d ' \n')}
[[ $address =~ ^([0-9]{1,3}\.){3}[0-9]{1,3}$|^[0-9a-f]*:[0-9a-f:]+$ ]] || fail "ليس عنوان IP: $address"
[[ $secret =~ ^[A-Za-z0-9._~+/=-]{16,}$ ]] || fail "السر 16 حرفاً إنجليزياً أو رقماً على الأقل، بلا فراغات."

# Many clouds keep the public address outside the machine.
[[ $address == *:* ]] && kind=: || kind=[.]
inner=$(grep -xF "$address" <<<"$own" || grep -m 1 "$kind" <<<"$own") || fail "ليس لهذا السيرفر عنوان من نوع $address"

{
  if ! command -v turnserver >/dev/null || ! command -v nft >/dev/null; then
    export DEBIAN_FRONTEND=noninteractive
    # A new server is often still busy with its first updates.
    apt-get -o DPkg::Lock::Timeout=600 update
    apt-get -o DPkg::Lock::Timeout=600 install -y coturn nftables
  fi
  # Older packages start it only when told to.
  sed -i 's/^#\?TURNSERVER_ENABLED=.*/TURNSERVER_ENABLED=1/' /etc/default/coturn
  close_own_ports
  if settings | cmp -s - "$CONFIG"; then
    invoke-rc.d coturn start
  else
    # The secret is nobody else's to read, not even while it is written.
    install -m 640 -o root -g turnserver /dev/null "$CONFIG"
    settings >"$CONFIG"
    invoke-rc.d coturn restart
  fi
  open_ports
} >&2

host=$address
[[ $address != *:* ]] || host="[$address]"
echo "عناوين الخوادم"
echo "turn:$host:$PORT,turn:$host:$PORT?transport=tcp"
echo
echo "السر"
echo "$secret"
echo
echo "المنافذ المفتوحة: $PORT (TCP وUDP) و$FIRST-$LAST (UDP). افتحها أيضاً في جدار الحماية لدى مزوّد السيرفر إن كان له جدار."
[[ ! $address =~ $PRIVATE ]] || echo "العنوان $address من شبكة داخلية. شغّله مرة أخرى مع عنوان السيرفر العام: sudo bash install.sh 1.2.3.4"
